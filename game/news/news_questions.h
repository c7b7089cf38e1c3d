// How a screen gets at the piece of news that it asks about.
#pragma once

#include "game/news/news.h"

#include <optional>

/// A human's item, while it is there, of this type, and still open to him.
template <class TYPE> std::optional<TYPE> read_open_news(const STAFF &human, int32_t item)
{
    const NEWS_ITEM *stored = news->find_item(human, item);
    if (!stored || stored->type != TYPE::ID) return {};
    const TYPE piece = read_news<TYPE>(*stored);
    return piece.action(human).state == ACTION::NONE ? std::optional<TYPE>() : piece;
}

/// Looks for the item anew, since the answer may have sent news of its own.
inline void store_answer(ANY_NEWS &piece, const STAFF &human, int32_t item)
{
    if (NEWS_ITEM *stored = news->find_item(human, item)) write_news(piece, *stored);
}
