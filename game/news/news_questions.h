// Lets a screen read the piece of news that it was opened from, and store an answer in it.
#pragma once

#include "game/news/news.h"

#include <optional>

/// Reads the item. Empty if it is gone, has another type, or no longer needs an answer.
template <class TYPE> std::optional<TYPE> read_open_news(const STAFF &human, int32_t item)
{
    const NEWS_ITEM *stored = news->find_item(human, item);
    if (!stored || stored->type != TYPE::ID) return {};
    const TYPE piece = read_news<TYPE>(*stored);
    return piece.action(human).state == ACTION::NONE ? std::optional<TYPE>() : piece;
}

/// Stores the answer in the item. The item is searched again, because the answer may have sent news, and that moves items.
inline void store_answer(ANY_NEWS &piece, const STAFF &human, int32_t item)
{
    if (NEWS_ITEM *stored = news->find_item(human, item)) write_news(piece, *stored);
}
