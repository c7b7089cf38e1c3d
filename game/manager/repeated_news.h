// The wording of news that is repeated while a manager is in trouble.
#pragma once

#include "game/database/database.h"
#include "game/news/news.h"

/// PIECE has a `wording`, the number WORDINGS of its wordings, and `repeats`, which says whether an older piece told the same.
///
/// Returns 0 if no reader of `piece` has such news in his list. Otherwise returns the wording after the latest one, from 1 to
/// `PIECE::WORDINGS` - 1, so that nobody reads the same sentence twice in a row.
template <class PIECE> int choose_wording(const PIECE &piece)
{
    const HUMANS readers = piece.readers();
    for (const STAFF &human : human_staff()) {
        if ((readers & only(&human)).none()) continue;
        for (const NEWS_ITEM &item : news->get_human_items(human)) {
            if (item.type != PIECE::ID) continue;
            if (const PIECE told = read_news<PIECE>(item); piece.repeats(told)) return 1 + told.wording % (PIECE::WORDINGS - 1);
        }
    }
    return 0;
}
