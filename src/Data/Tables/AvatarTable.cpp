/*
 * Fills the avatar table: five counts of sound files, then a record for each avatar, whose number
 * 1 in the file becomes key 0.
 */
#include "Data/Tables/AvatarTable.h"

#include "Data/Tables/ProfileFile.h"

bool AvatarTable::Load_AvatarData_File(const DataFolder& folder) {
    *this = {};
    ProfileFile file{folder, "Load_AvatarData_File", "data\\ext\\avatar.dat", 1};
    auto& in = file.in;
    for (auto& files : soundFiles) files = in.i32();
    file.Section([&] {
        auto number = in.u32();
        avatars[number - 1] = {{in.i32(), in.i32(), in.i32()}, in.i32(), in.i32(), in.i32(), in.i32()};
        ++count;
    });
    // A table without avatars ends the client too.
    if (count == 0) file.Fail();
    return file.Done();
}
