// Histories that only grow, kept in a temporary file instead of memory.
#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <type_traits>
#include <vector>

class SECTION;

/// One list of a file: its owner keeps nothing but this.
struct [[gnu::packed]] CHAIN {
    int32_t first = -1; ///< file offsets, -1 for none
    int32_t last = -1;

    bool empty() const { return last < 0; }
    bool sound() const { return first >= -1 && last >= -1 && (first >= 0 || last < 0); }
};

/// A file of slots: a record, and the offset of the next one of its chain. When its disk is full it goes on in memory.
class CHAIN_FILE
{
public:
    /// Begins an empty file in the temporary folder.
    CHAIN_FILE(const std::string &name, size_t record_size);
    ~CHAIN_FILE();
    CHAIN_FILE(const CHAIN_FILE &) = delete;
    CHAIN_FILE &operator=(const CHAIN_FILE &) = delete;

    /// Empties a list. Its places are for the next records of any list.
    void reset_offset(CHAIN &chain);
    /// The whole file goes into its owner's section.
    void fields(SECTION &section);

protected:
    /// A failure is reported and leaves the chain as it was.
    bool add(CHAIN &chain, const void *record);
    /// The records of a chain, one behind the other; none after a failure.
    std::string get(const CHAIN &chain) const;

private:
    bool is_slot(int32_t offset) const;
    bool read_at(int64_t offset, void *place, size_t size) const;
    bool write_at(int64_t offset, const void *place, size_t size);
    bool move_into_memory();
    int32_t take_place();
    bool are_links_sound(const std::string &slots) const;

    std::string path;
    int file;
    std::string memory; ///< instead of a file that can't be opened or take any more
    int32_t record_size, file_size = 0;
    int32_t first_free = -1; ///< of a list of places that nobody needs any more
};

/// Many lists of packed records in one file.
template <class RECORD> class FILE_LLIST : public CHAIN_FILE
{
    static_assert(std::is_trivially_copyable_v<RECORD> && alignof(RECORD) == 1, "a packed record");

public:
    explicit FILE_LLIST(const std::string &name) : CHAIN_FILE(name, sizeof(RECORD)) {}

    bool add_node(CHAIN &chain, const RECORD &record) { return add(chain, &record); }
    bool add_node(CHAIN &chain, const std::vector<RECORD> &records)
    {
        for (const RECORD &record : records)
            if (!add(chain, &record)) return false;
        return true;
    }
    /// In the order in which they were added. A record that is not `sound()` is left out.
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
