#include "engine/files/packing.h"

#include "engine/files/bytes.h"
#include "engine/parallel.h"

#include <atomic>
#include <memory>
#include <utility>
#include <zlib.h>

namespace {

constexpr size_t BLOCK = 4 << 20;          // of a text; each is packed by itself
constexpr size_t STRONGEST_PACKING = 1032; // bytes for which one can stand

const Bytef *bytes_of(std::string_view text) { return reinterpret_cast<const Bytef *>(text.data()); }

/// At the fastest level: what saves hold packs well in any case. Nothing when there is no memory for it.
std::string deflate_block(std::string_view block)
{
    uLongf size = compressBound(block.size());
    const auto deflated = std::make_unique_for_overwrite<char[]>(size);
    const int result = compress2(reinterpret_cast<Bytef *>(deflated.get()), &size, bytes_of(block), block.size(), Z_BEST_SPEED);
    return result == Z_OK ? std::string(deflated.get(), size) : std::string();
}

bool inflate_block(std::string_view deflated, char *place, size_t expected)
{
    uLongf size = expected;
    const int result = uncompress(reinterpret_cast<Bytef *>(place), &size, bytes_of(deflated), deflated.size());
    return result == Z_OK && size == expected;
}

} // namespace

// A packed text begins with its size. Then come the blocks, each behind its packed size.

std::optional<std::vector<std::string>> pack_all(const std::vector<std::string_view> &texts)
{
    struct JOB {
        size_t text;
        std::string_view block;
        std::string deflated;
    };
    std::vector<JOB> jobs;
    for (size_t text = 0; text < texts.size(); text++)
        for (size_t begin = 0; begin < texts[text].size(); begin += BLOCK)
            jobs.push_back({text, texts[text].substr(begin, BLOCK), {}});
    share_among_cores(jobs.size(), [&](size_t number) { jobs[number].deflated = deflate_block(jobs[number].block); });

    std::vector<BYTE_WRITER> packed(texts.size());
    for (size_t text = 0; text < texts.size(); text++) packed[text].u32(uint32_t(texts[text].size()));
    for (JOB &job : jobs) {
        if (job.deflated.empty()) return {};
        packed[job.text].u32(uint32_t(job.deflated.size()));
        packed[job.text].bytes(std::exchange(job.deflated, {}));
    }
    std::vector<std::string> result;
    for (BYTE_WRITER &text : packed) result.push_back(std::move(text.data));
    return result;
}

std::optional<std::vector<std::string>> unpack_all(const std::vector<std::string_view> &packed)
{
    struct JOB {
        std::string_view deflated;
        char *place;
        size_t size;
    };
    std::vector<JOB> jobs;
    std::vector<std::string> texts(packed.size());
    for (size_t text = 0; text < packed.size(); text++) {
        BYTE_READER reader(packed[text]);
        const size_t size = reader.u32();
        if (!reader.sound() || size > STRONGEST_PACKING * reader.left()) return {};
        texts[text].resize(size);
        for (size_t begin = 0; begin < size; begin += BLOCK)
            jobs.push_back({reader.bytes(reader.u32()), texts[text].data() + begin, std::min(BLOCK, size - begin)});
        if (!reader.sound() || reader.left() > 0) return {};
    }
    std::atomic<bool> sound = true;
    share_among_cores(jobs.size(), [&](size_t number) {
        const JOB &job = jobs[number];
        if (!inflate_block(job.deflated, job.place, job.size)) sound = false;
    });
    return sound ? std::optional(std::move(texts)) : std::nullopt;
}
