/*
 * Reads groups of number records in two passes: the counts of the groups first, then their
 * records. A failure gives back an empty result, even when some groups were already read.
 */
#include "Data/Tables/NumberGroups.h"

#include "Data/FileHeader.h"

NumberGroups ReadNumberGroups(const DataFolder& folder, std::string_view name, std::size_t numbersInRecord) {
    const auto fail = [&](int check) {
        folder.FileLoadFail("ReadNumberGroups", check, name, Loss::Bearable);
        return NumberGroups{};
    };
    const auto bytes = folder.Read(name);
    if (!bytes) return fail(1);
    ByteReader in{*bytes};
    in.skip(FileHeader);
    const std::int32_t groups = in.i32();
    if (groups < 0 || !in.fits(static_cast<std::uint64_t>(groups), sizeof(std::int32_t))) return fail(2);
    std::vector<std::int32_t> counts(static_cast<std::size_t>(groups));
    // A negative count becomes an empty group, so the groups after it keep their indexes.
    for (std::int32_t& count : counts) count = std::max(in.i32(), 0);

    NumberGroups read;
    for (const std::int32_t count : counts) {
        // Checked before the records are created, so that a damaged count can't claim a huge
        // amount of memory.
        if (!in.fits(static_cast<std::uint64_t>(count), numbersInRecord * sizeof(std::int32_t)))
            return fail(3);
        auto& group =
            read.groups.emplace_back(static_cast<std::size_t>(count), NumberGroups::Record(numbersInRecord));
        for (auto& record : group)
            for (std::int32_t& number : record) number = in.i32();
    }
    if (in.failed()) return fail(4);
    read.exact = in.atEnd();
    return read;
}
