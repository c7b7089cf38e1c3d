// Links between records.
#pragma once

#include <cstdint>
#include <initializer_list>

/// The names that the program knows by itself, `key::WALES`; names.h spells them out for those who use one.
namespace key {
enum NAME : int16_t;
constexpr NAME NONE = NAME(-1);
} // namespace key
using key::NAME;
using key::NONE;

/// The records of one kind: where they stand and how many there are.
template <class T> struct TABLE {
    static inline T *records = nullptr;
    static inline int32_t count = 0;
    static inline int32_t spare = 0; ///< records behind the count: the fill-in players
};

/// The record that has each built-in name, -1 for none.
extern int32_t name_index[];

/// A link to a record: its number, -1 for none. Behaves like a `T *`.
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

    /// The record, or none.
    T *get() const { return number_ < 0 ? nullptr : TABLE<T>::records + number_; }
    operator T *() const { return get(); }
    T *operator->() const { return TABLE<T>::records + number_; }
    /// Below -1: a mark of the data files.
    int32_t number() const { return number_; }
    /// None, or a record that exists.
    bool sound() const { return number_ >= -1 && number_ < TABLE<T>::count + TABLE<T>::spare; }

    friend bool operator==(ref a, ref b) { return a.number_ == b.number_; }
    /// A name that no record has matches nothing; NONE matches the empty link.
    friend bool operator==(ref a, NAME name) { return a.number_ < 0 ? name == NONE : a == ref(name); }
    friend bool operator==(ref a, const T *b) { return a.get() == b; }
    friend bool operator==(ref a, T *b) { return a.get() == b; }
    friend bool operator==(ref a, decltype(nullptr)) { return a.number_ < 0; }
};

/// The same record, to be changed. Questions take it as const; who also keeps the books about it writes through this.
template <class T> T &writable(const T *record) { return TABLE<T>::records[record->id]; }

/// The record of a built-in name, or none: `named<NATION>(key::WALES)`.
template <class T> T *named(NAME name) { return ref<T>(name); }

/// `nation == key::WALES` for a pointer as for a link.
template <class T>
requires requires(T record) { record.id; }
bool operator==(const T *record, NAME name) { return ref<T>(record) == name; }

/// Whether a record, given by pointer or link, has one of these built-in names.
template <class RECORD> bool is_one_of(RECORD record, std::initializer_list<NAME> names)
{
    for (NAME name : names)
        if (record == name) return true;
    return false;
}
