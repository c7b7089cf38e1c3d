// Links between records.
#pragma once

#include "game/database/names.h"

#include <cstdint>

/// The records of one kind: where they stand and how many there are.
template <class T> struct TABLE {
    static inline T *records = nullptr;
    static inline int32_t count = 0;
};

/// The record that has each built-in name, -1 for none.
inline int32_t name_index[key::COUNT];

/// A link to a record: its number, -1 for none. Behaves like a `T *`.
template <class T> class [[gnu::packed]] ref
{
    int32_t number_ = -1;

public:
    ref() = default;
    explicit ref(const T *record) : number_(record ? record->id : -1) {}
    ref(NAME name) : number_(name < 0 ? -1 : name_index[name]) {}
    ref &operator=(const T *record) { return *this = ref(record); }
    ref &operator=(decltype(nullptr)) { number_ = -1; return *this; }
    operator T *() const { return number_ < 0 ? nullptr : TABLE<T>::records + number_; }
    int32_t number() const { return number_; }          ///< below -1: a mark of the data files
    bool sound() const { return number_ >= -1 && number_ < TABLE<T>::count; } ///< none, or a record that exists
    static ref numbered(int32_t number) { ref link; link.number_ = number; return link; }
    T *operator->() const { return TABLE<T>::records + number_; }
    friend bool operator==(ref a, ref b) { return a.number_ == b.number_; }
    friend bool operator==(ref a, NAME name) { return a == ref(name); }
    friend bool operator==(ref a, const T *b) { return static_cast<const T *>(static_cast<T *>(a)) == b; }
    friend bool operator==(ref a, decltype(nullptr)) { return a.number_ < 0; }
};
