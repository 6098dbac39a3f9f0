/*
 * Turns the server's packets about guilds into records. The fields are read one after another in
 * the order of the packet, so the reading statements can't be rearranged. Every function works on
 * its own copy of the reader. ReadDeed goes a step further and puts a finished line together from
 * the game's texts.
 */
#include "Guild/GuildRecords.h"

#include "Support/Format.h"

GuildMember GuildMember::Read(PacketReader in) {
    GuildMember member{.grade = in.u8()};
    member.name = in.name();
    member.state = in.u8();
    member.level = in.u16();
    // Level 0 becomes -2, so such a member sorts before those of the same grade with a real level.
    if (member.level == 0) member.level = Beginner;
    member.honour = in.u16();
    member.contribution = in.u32();
    member.job = in.u16();
    return member;
}

GuildMember GuildMember::ReadAbsent(PacketReader in) {
    constexpr int away = 2;
    // Absent is the highest of the named grades, so operator< puts these members at the end.
    GuildMember member{.grade = GuildGrade::Absent, .name = in.name(), .state = away, .level = Unknown};
    member.contribution = in.u32();
    return member;
}

GuildHeader GuildHeader::Read(PacketReader in) {
    GuildHeader header{.name = in.name()};
    header.present = in.u16();
    header.members = in.u16();
    header.level = in.u32();
    header.icon = in.u8();
    header.experience = in.u32();
    header.nextLevel = in.u32();
    header.notice = in.rest(LongestNotice);
    return header;
}

GuildEntry GuildEntry::Read(PacketReader in) {
    GuildEntry entry{.name = in.name()};
    entry.side = in.u8();
    entry.present = in.u16();
    entry.members = in.u16();
    entry.guild = in.u16();
    entry.icon = in.u8();
    entry.number = in.u16();
    entry.level = in.u32();
    return entry;
}

GuildSeat GuildSeat::Read(PacketReader in) {
    GuildSeat seat{.guild = in.u16()};
    // Four bytes before the grade, and one each before the chief and the value, belong to no field
    // here.
    seat.grade = in.skip(4).u8();
    seat.name = in.name();
    seat.chief = in.skip(1).name();
    seat.value = in.skip(1).u16();
    return seat;
}

GuildDeed ReadDeed(PacketReader in, Chronicle kind, const TextDeal& texts) {
    constexpr int ofGuild = 484, ofMembers = 485, grades = 236; // groups of texts
    const auto type = in.u32();
    const auto name = in.name();
    const auto value = in.u32();
    const auto date = in.u32();
    const auto text = [&](int group) -> const std::string& {
        return texts.GetGameText(group, static_cast<int>(type));
    };
    // The date is one decimal number: 20240315 gives 24/03/15.
    GuildDeed deed{.date = Sprintf("%02d/%02d/%02d", date / 10'000 % 100, date / 100 % 100, date % 100)};
    if (kind == Chronicle::Guild) {
        if (type == 0) deed.text = Sprintf(text(ofGuild), name);
        if (type == 1) deed.text = Sprintf(text(ofGuild), static_cast<int>(value));
    } else if (type <= 1) {
        deed.text = Sprintf(text(ofMembers), name);
    } else if (type <= 3) {
        // Grades count from 1 and their texts from 0, so value 2 takes text 1. A grade without a
        // text leaves its place empty.
        const TextId grade{grades, static_cast<int>(value - 1)};
        deed.text = Sprintf(text(ofMembers), name, texts.Has(grade) ? texts.GetGameText(grade) : "");
    } else if (type <= 7) {
        // Types 4 to 7 have a fixed text. Above 7 the deed has a date but an empty text.
        deed.text = text(ofMembers);
    }
    return deed;
}
