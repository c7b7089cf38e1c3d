// Links between records.
//
// A record names another one by its number, so that records can be saved as they are. `ref<CLUB>` holds such a number and can be
// used like a `CLUB *`: it can be assigned from a pointer, compared with one, and is null when it is empty.
//
// It can also be compared with the records that the program knows by name: `club->nation == key::WALES`.
#pragma once

#include <cstdint>
#include <initializer_list>

/// The names that the program knows, such as `key::WALES`. names.h lists them for files that use one.
namespace key {
enum NAME : int16_t;
constexpr NAME NONE = NAME(-1);
} // namespace key
using key::NAME;
using key::NONE;

/// The records of one kind and their number.
template <class T> struct TABLE {
    static inline T *records = nullptr;
    static inline int32_t count = 0;
    static inline int32_t spare = 0; ///< records after the counted ones, for fill-in players
};

/// The number of the record that has each known name, or -1.
extern int32_t name_index[];

/// A link to a record. It holds the record's number, or -1 for null.
template <class T> class [[gnu::packed]] ref
{
    int32_t number_ = -1;

public:
    ref() = default;
    explicit ref(const T *record) : number_(record ? record->id : -1) {}
    ref(NAME name) : number_(name < 0 ? -1 : name_index[name]) {}
    ref &operator=(const T *record) { return *this = ref(record); }
    ref &operator=(decltype(nullptr)) { return *this = ref(); }
    static ref numbered(int32_t number)
    {
        ref link;
        link.number_ = number;
        return link;
    }

    /// Returns the record, or null.
    T *get() const { return number_ < 0 ? nullptr : TABLE<T>::records + number_; }
    operator T *() const { return get(); }
    T *operator->() const { return TABLE<T>::records + number_; }
    /// Numbers below -1 have a special meaning, in data files and in the fixtures of simulated matches.
    int32_t number() const { return number_; }
    /// True if the link is null or its record exists.
    bool sound() const { return number_ >= -1 && number_ < TABLE<T>::count + TABLE<T>::spare; }

    friend bool operator==(ref a, ref b) { return a.number_ == b.number_; }
    /// A name that no record has is equal to no link. NONE is equal to the null link.
    friend bool operator==(ref a, NAME name) { return a.number_ < 0 ? name == NONE : a == ref(name); }
    friend bool operator==(ref a, const T *b) { return a.get() == b; }
    friend bool operator==(ref a, T *b) { return a.get() == b; }
    friend bool operator==(ref a, decltype(nullptr)) { return a.number_ < 0; }
};

/// Returns the record without its `const`. Some functions take a const record, but have to return or change it all the same.
template <class T> T &writable(const T *record) { return TABLE<T>::records[record->id]; }

/// Returns the record with a known name, or null: `named<NATION>(key::WALES)`.
template <class T> T *named(NAME name) { return ref<T>(name); }

/// Compares a pointer with a known name, as links can be compared.
template <class T>
requires requires(T record) { record.id; }
bool operator==(const T *record, NAME name) { return ref<T>(record) == name; }

/// True if the record, given as a pointer or a link, has one of these names.
template <class RECORD> bool is_one_of(RECORD record, std::initializer_list<NAME> names)
{
    for (NAME name : names)
        if (record == name) return true;
    return false;
}
