#include "engine/files/section.h"

#include <cstring>

size_t SECTION::count(size_t size)
{
    uint32_t number = uint32_t(size);
    value(number);
    require(number <= bytes.size() - at); // every item has a byte at least
    return sound_ ? number : 0;
}

void SECTION::copy(void *place, size_t size)
{
    if (size == 0) return;
    if (!loading_) bytes.append(static_cast<const char *>(place), size);
    else if (sound_ && size <= bytes.size() - at) std::memcpy(place, bytes.data() + at, size), at += size;
    else spoil(), std::memset(place, 0, size);
}

void SECTION::value(std::string &text)
{
    text.resize(count(text.size()));
    copy(text.data(), text.size());
}

void SECTION::value(bool &flag)
{
    uint8_t byte = !loading_ && flag;
    limited(byte, 0, 1);
    flag = byte;
}
