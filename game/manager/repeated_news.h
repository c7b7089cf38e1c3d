// News that comes again and again while a manager is in trouble.
#pragma once

#include "game/database/database.h"
#include "game/news/news.h"

/// Returns 0 for news that no reader of `piece` has had lately. Each repetition gets the next of the other wordings, up to
/// `PIECE::WORDINGS` - 1, so that nobody reads the same sentence twice running.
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
