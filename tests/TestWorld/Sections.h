/*
 * Collects a file in memory: 33 zero bytes, the counts, then whatever the chained calls of `Ints`
 * and `Text` append. Nothing compares the counts with the records, so the caller must keep both in
 * step.
 */
#pragma once
// Writes files whose header counts the records of each section.

#include "Data/DataFolder.h"
#include "Support/ByteWriter.h"
#include "Support/TextCode.h"

#include <initializer_list>
#include <stdexcept>

class Sections {
public:
    Sections(const DataFolder& folder, std::initializer_list<std::size_t> counts) : m_folder{folder} {
        m_out.zeros(33);
        for (auto count : counts) m_out.u32(count);
    }
    Sections& Ints(std::initializer_list<int> numbers) {
        for (int number : numbers) m_out.i32(number);
        return *this;
    }
    Sections& Text(std::string_view text) {
        m_out.shortText(m_folder.Unmask(FromUtf8(text)));
        return *this;
    }
    // Leaves the content as it is, so it can be written under several names.
    void Write(std::string_view name) const {
        if (!WriteWholeFile(m_folder.Resolve(name), m_out.data()))
            throw std::runtime_error{"Can't write " + std::string{name}};
    }

private:
    // Only a reference, so the folder must outlive this object.
    const DataFolder& m_folder;
    ByteWriter m_out;
};
