#pragma once
// Reads a file of sections: the common header, the number of records in each section, then the
// sections. Any error ends the client, so readers needn't check as they go: they ask once, at the end.
//
//     ProfileFile file{folder, "Load_Profile_NPC", "data\\ext\\npc_info.dat", 2};
//     file.Section([&] { names.push_back(file.Text()); });
//     file.Section([&] { if (!ids.insert(file.in.i32()).second) file.Fail(); });
//     return file.Done();

#include "Data/DataFolder.h"
#include "Data/FileHeader.h"

#include <string>
#include <vector>

class ProfileFile {
    const DataFolder& m_folder;
    std::string_view m_routine, m_name;
    Bytes m_bytes; // must stand before its reader

public:
    ProfileFile(const DataFolder& folder, std::string_view routine, std::string_view name, int sections)
        : m_folder{folder}, m_routine{routine}, m_name{name}, m_bytes{folder.Read(name).value_or(Bytes{})} {
        in.skip(FileHeader);
        while (sections-- > 0) m_counts.push_back(in.u32());
    }
    ProfileFile(const ProfileFile&) = delete;

    ByteReader in{m_bytes};
    std::string Text() { return m_folder.MaskedText(in, in.u8()); }

    // Calls the function for each record of the next section.
    template <typename Function>
    void Section(Function&& record) {
        for (auto left = m_counts.at(m_section); left > 0 && !failed(); --left) record();
        if (!failed()) ++m_section;
    }
    // For a section whose records are counted in the header but missing in the file.
    void SkipSection() {
        if (!failed()) ++m_section;
    }

    void Fail() { m_broken = true; }
    bool failed() const { return m_broken || in.failed(); }

    // Whether the whole file was valid. Reports it when it wasn't.
    bool Done() {
        if (!failed() && in.atEnd()) return true;
        return m_folder.FileLoadFail(m_routine, static_cast<int>(m_section) + 1, m_name);
    }

private:
    std::vector<std::uint32_t> m_counts;
    std::size_t m_section = 0;
    bool m_broken = false;
};
