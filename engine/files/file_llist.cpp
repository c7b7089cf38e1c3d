#include "engine/files/file_llist.h"

#include "engine/files/file.h"
#include "engine/files/section.h"
#include "engine/report.h"

#include <fcntl.h>
#include <unistd.h>
#include <utility>

constexpr int32_t NONE = -1, LINK_SIZE = sizeof(int32_t);
constexpr int NO_FILE = -1;

CHAIN_FILE::CHAIN_FILE(const std::string &name, size_t size) : path(make_path(FBK_TEMP, name)), record_size(int32_t(size))
{
    // Only this object reads the file, so its name is removed at once. The system then deletes the file however the program ends.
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

static bool fail(FAILURE failure, const char *what, const std::string &path)
{
    report_failure(failure, std::string("FILE_LLIST::") + what + ", " + base_name(path));
    return false;
}

/// If the disk is full, histories need memory but are not lost. The player is told once, for all files together.
bool CHAIN_FILE::move_into_memory()
{
    static bool reported = false;
    memory.resize(size_t(lseek(file, 0, SEEK_END)));
    if (!read_at(0, memory.data(), memory.size())) return fail(FAILURE::DISK_IO, "add_node() : Could not read data", path);
    close(std::exchange(file, NO_FILE));
    if (!std::exchange(reported, true)) fail(FAILURE::DISK_SPACE, "add_node() : Cannot write record", path);
    return true;
}

bool CHAIN_FILE::read_at(int64_t offset, void *place, size_t size) const
{
    if (file >= 0) return pread(file, place, size, offset) == ssize_t(size);
    return memory.copy(static_cast<char *>(place), size, size_t(offset)) == size;
}

bool CHAIN_FILE::write_at(int64_t offset, const void *place, size_t size)
{
    if (file >= 0 && pwrite(file, place, size, offset) == ssize_t(size)) return true;
    if (file >= 0 && !move_into_memory()) return false;
    memory.resize(std::max(memory.size(), size_t(offset) + size));
    std::memcpy(memory.data() + offset, place, size);
    return true;
}

/// The offset for a new slot: a free one, or else the end of the file. NONE if the free one can't be read.
int32_t CHAIN_FILE::take_slot()
{
    if (first_free == NONE) return file_size;
    int32_t next = NONE;
    if (!is_slot(first_free) || !read_at(first_free + record_size, &next, LINK_SIZE)) return NONE;
    return std::exchange(first_free, next);
}

bool CHAIN_FILE::add(CHAIN &chain, const void *record)
{
    const int32_t place = take_slot();
    if (place == NONE || (!chain.empty() && !is_slot(chain.last)))
        return fail(FAILURE::DISK_IO, "add_node() : Could not read next offset", path);

    std::string slot(static_cast<const char *>(record), record_size);
    slot.append(reinterpret_cast<const char *>(&NONE), LINK_SIZE);
    if (!write_at(place, slot.data(), slot.size())) return false;
    file_size = std::max(file_size, place + int32_t(slot.size()));
    if (chain.empty()) chain.first = place;
    else if (!write_at(chain.last + record_size, &place, LINK_SIZE)) return false;
    chain.last = place;
    return true;
}

void CHAIN_FILE::reset_offset(CHAIN &chain)
{
    // The whole list is put in front of the free slots.
    if (!chain.empty() && is_slot(chain.last) && write_at(chain.last + record_size, &first_free, LINK_SIZE))
        first_free = chain.first;
    chain = {};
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

/// False if a slot leads to a place where no slot begins. Such a list could not be read later.
bool CHAIN_FILE::are_links_sound(const std::string &slots) const
{
    for (size_t link = size_t(record_size); link < slots.size(); link += size_t(record_size + LINK_SIZE)) {
        int32_t next = NONE;
        std::memcpy(&next, slots.data() + link, LINK_SIZE);
        if (next != NONE && !is_slot(next)) return false;
    }
    return true;
}

void CHAIN_FILE::fields(SECTION &section)
{
    constexpr size_t BYTES_AT_ONCE = 1 << 18;
    section(first_free);
    const size_t slot_size = size_t(record_size + LINK_SIZE), count = section.store_size(size_t(file_size) / slot_size);
    file_size = int32_t(count * slot_size);
    std::string slots;
    for (size_t begin = 0, end = count * slot_size; begin < end && section.sound(); begin += slots.size()) {
        slots.resize(std::min(BYTES_AT_ONCE / slot_size * slot_size, end - begin));
        if (!section.loading() && !read_at(int64_t(begin), slots.data(), slots.size()))
            fail(FAILURE::DISK_IO, "fields() : Could not read data", path);
        section.records(slots.data(), slots.size() / slot_size, slot_size);
        if (section.loading()) section.require(are_links_sound(slots) && write_at(int64_t(begin), slots.data(), slots.size()));
    }
    section.require(first_free == NONE || is_slot(first_free));
    if (!section.sound()) file_size = 0;
}
