// Histories, which hardly ever shrink. They are kept in a temporary file to save memory.
//
// A FILE_LLIST holds many lists of records. The owner of a list stores only its CHAIN, and passes it to
// `add_node` and `get_nodes`.
#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <type_traits>
#include <vector>

class SECTION;

/// The position of a list in its file.
struct [[gnu::packed]] CHAIN {
    int32_t first = -1; ///< offsets in the file; -1 for an empty list
    int32_t last = -1;

    bool empty() const { return last < 0; }
    bool sound() const { return first >= -1 && last >= -1 && (first >= 0 || last < 0); }
};

/// A file that consists of slots. Each slot has a record and the offset of the next slot in its list. If the disk is full, the
/// file is continued in memory.
class CHAIN_FILE
{
public:
    /// Makes an empty file in the temporary folder.
    CHAIN_FILE(const std::string &name, size_t record_size);
    ~CHAIN_FILE();
    CHAIN_FILE(const CHAIN_FILE &) = delete;
    CHAIN_FILE &operator=(const CHAIN_FILE &) = delete;

    /// Despite the name: empties a list. Its slots are used again for new records of any list.
    void reset_offset(CHAIN &chain);
    /// Saves or loads the whole file.
    void fields(SECTION &section);

protected:
    /// Appends a record to a list. After a failure, reports it and leaves the list unchanged.
    bool add(CHAIN &chain, const void *record);
    /// The records of a list, one after the other. Empty after a failure.
    std::string get(const CHAIN &chain) const;

private:
    bool is_slot(int32_t offset) const;
    bool read_at(int64_t offset, void *place, size_t size) const;
    bool write_at(int64_t offset, const void *place, size_t size);
    bool move_into_memory();
    int32_t take_slot();
    bool are_links_sound(const std::string &slots) const;

    std::string path;
    int file;
    std::string memory; ///< used instead of a file that can't be opened or is full
    int32_t record_size, file_size = 0;
    int32_t first_free = -1; ///< the first slot in the list of free ones
};

/// Many lists of records in one file.
template <class RECORD> class FILE_LLIST : public CHAIN_FILE
{
    static_assert(std::is_trivially_copyable_v<RECORD> && alignof(RECORD) == 1, "a packed record");

public:
    explicit FILE_LLIST(const std::string &name) : CHAIN_FILE(name, sizeof(RECORD)) {}

    bool add_node(CHAIN &chain, const RECORD &record) { return add(chain, &record); }
    /// Adds several records. After a failure, those before the failed one stay in the list.
    bool add_node(CHAIN &chain, const std::vector<RECORD> &records)
    {
        for (const RECORD &record : records)
            if (!add(chain, &record)) return false;
        return true;
    }
    /// The records in the order in which they were added, without those that are damaged.
    std::vector<RECORD> get_nodes(const CHAIN &chain) const
    {
        const std::string bytes = get(chain);
        std::vector<RECORD> records(bytes.size() / sizeof(RECORD));
        if (!records.empty()) std::memcpy(static_cast<void *>(records.data()), bytes.data(), bytes.size());
        if constexpr (requires { records[0].sound(); })
            std::erase_if(records, [](const RECORD &record) { return !record.sound(); });
        return records;
    }
};
