#include "engine/files/file_llist.h"

#include "engine/files/file.h"
#include "engine/files/section.h"
#include "engine/report.h"

#include <fcntl.h>
#include <unistd.h>

constexpr int32_t NONE = -1, LINK_SIZE = sizeof(int32_t);

CHAIN_FILE::CHAIN_FILE(const std::string &name, size_t size) : path(make_path(FBK_TEMP, name)), record_size(int32_t(size))
{
    // Only this object ever reads the file, so it needs no name: nothing is left behind, however the program ends.
    file = open(path.c_str(), O_RDWR | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    unlink(path.c_str());
}

CHAIN_FILE::~CHAIN_FILE()
{
    if (file >= 0) close(file);
}

bool CHAIN_FILE::is_slot(int32_t offset) const
{
    return offset >= 0 && offset < file_size && offset % (record_size + LINK_SIZE) == 0;
}
bool CHAIN_FILE::read_at(int64_t offset, void *place, size_t size) const
{
    return pread(file, place, size, offset) == ssize_t(size);
}
bool CHAIN_FILE::write_at(int64_t offset, const void *place, size_t size)
{
    return pwrite(file, place, size, offset) == ssize_t(size);
}

bool CHAIN_FILE::append(const void *record)
{
    std::string slot(static_cast<const char *>(record), record_size);
    slot.append(reinterpret_cast<const char *>(&NONE), LINK_SIZE);
    if (!write_at(file_size, slot.data(), slot.size())) return false;
    file_size += int32_t(slot.size());
    return true;
}

static bool fail(FAILURE failure, const char *what, const std::string &path)
{
    report_failure(failure, std::string("FILE_LLIST::") + what + ", " + base_name(path));
    return false;
}

bool CHAIN_FILE::add(CHAIN &chain, const void *record)
{
    if (file < 0) return fail(FAILURE::DISK_SPACE, "add_node() : Cannot open file", path);
    int32_t place = chain.first;
    const bool link_read = chain.empty() || (is_slot(chain.last) && read_at(chain.last + record_size, &place, LINK_SIZE));
    if (!link_read || (place != NONE && !is_slot(place)))
        return fail(FAILURE::DISK_IO, "add_node() : Could not read next offset", path);

    if (place != NONE) { // left over from before the chain was rewound
        if (!write_at(place, record, record_size)) return fail(FAILURE::DISK_SPACE, "add_node() : Could not write data", path);
    } else {
        place = file_size;
        if (!append(record)) return fail(FAILURE::DISK_SPACE, "add_node() : Cannot write record", path);
        if (chain.empty()) chain.first = place;
        else if (!write_at(chain.last + record_size, &place, LINK_SIZE))
            return fail(FAILURE::DISK_SPACE, "add_node() : Could not write offset of new record", path);
    }
    chain.last = place;
    return true;
}

std::string CHAIN_FILE::get(const CHAIN &chain) const
{
    if (chain.empty()) return "";
    std::string records, slot(record_size + LINK_SIZE, '\0');
    for (int32_t at = chain.first; at != NONE; std::memcpy(&at, slot.data() + record_size, LINK_SIZE)) {
        const bool in_a_ring = records.size() >= size_t(file_size);
        if (in_a_ring || !is_slot(at) || !read_at(at, slot.data(), slot.size())) {
            fail(FAILURE::DISK_IO, "get_nodes() : Could not read data", path);
            return "";
        }
        records.append(slot, 0, record_size);
        if (at == chain.last) break;
    }
    return records;
}

void CHAIN_FILE::fields(SECTION &section)
{
    const size_t slot_size = size_t(record_size + LINK_SIZE);
    std::string slots(section.loading() ? 0 : file_size, '\0');
    if (!slots.empty() && !read_at(0, slots.data(), slots.size())) fail(FAILURE::DISK_IO, "fields() : Could not read data", path);
    section.rows(slots, slot_size);
    if (!section.loading()) return;
    section.require(slots.size() % slot_size == 0);
    section.require(slots.empty() || write_at(0, slots.data(), slots.size()) ||
                    fail(FAILURE::DISK_SPACE, "fields() : Could not write data", path));
    file_size = section.sound() ? int32_t(slots.size()) : 0;
}
