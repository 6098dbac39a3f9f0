#include "Support/Format.h"
#include "TestWorld/Subject.h"
#include "TestWorld/WriteSprites.h"

#include <map>
#include <set>

namespace {

using Art::Dweller;

constexpr int FireApe = 208; // number of its picture

// An avatar, which needs its own attacks.
struct Avatar {
    int number;
    Dweller dweller;
};
// the last one is the players' look in an arena
constexpr Avatar Avatars[] = {{1, Dweller::Tiger}, {2, Dweller::Ghost}, {26, Dweller::Bandit}};

constexpr int Ranks = 6; // a hero looks the same in all ranks

// Objects that the client or the server puts on the map, by number.
struct Object {
    int number;
    Art::Figure (*draw)();
};
template <Art::Building building>
Art::Figure Still() {
    auto picture = Art::DrawBuilding(building);
    return {{-20, -40, 20, 5}, {{.directions = 1, .sequence = {0}, .pictures = {std::move(picture)}}}};
}
// A barrier on a bridge, which can be destroyed.
Art::Figure Barrier() {
    auto fence = Still<Art::Building::Fence>();
    fence.body = {-60, -50, 60, 10};
    return fence;
}
constexpr int Portal = 22;
Art::Figure HungPortal() {
    constexpr Point fromHook{-195, -135}; // the client draws it below and to the right of the exit
    auto portal = Art::DrawPortal();
    portal.body = portal.body + fromHook;
    for (auto& picture : portal.motions[0].pictures) picture.place = picture.place + fromHook;
    return portal;
}
constexpr Object Objects[] = {
    {1, Still<Art::Building::Crates>},
    {2, Still<Art::Building::Well>},
    {3, Still<Art::Building::Signpost>},
    {4, Still<Art::Building::Rocks>},
    {5, Still<Art::Building::Lantern>},
    {6, Still<Art::Building::Stall>},
    {7, Still<Art::Building::Fence>},
    {Portal, HungPortal},
    {8, Barrier},
    {9, Still<Art::Building::Crates>},
    {26, Still<Art::Building::Crates>},
    {27, Still<Art::Building::Banner>},
};

ByteWriter AvatarTable() {
    constexpr int count = std::rbegin(Avatars)->number, sounds = 2;
    ByteWriter out;
    out.zeros(33).u32(count);
    for (int kind = 0; kind < 5; ++kind) out.u32(sounds); // number of files of each kind
    // All sounds of an avatar have the avatar's own number.
    for (int avatar = 1; avatar <= count; ++avatar)
        for (int field = 0; field < 8; ++field) out.u32(std::min(avatar, sounds));
    return out;
}

} // namespace

std::vector<PictureFile> FigureFiles() {
    std::vector<PictureFile> files;
    for (int calling = 0; calling < 4; ++calling)
        for (bool woman : {false, true}) {
            auto number = calling + (woman ? 4 : 0) + 1;
            auto name = [=](int rank) { return Sprintf("data\\char\\char_0%d%d.hero", rank, number); };
            PictureFile file{name(0),
                             [=] { return SecondSpriteSet(Art::DrawHero(calling, woman), Stored::Blended); }};
            for (int rank = 1; rank < Ranks; ++rank) file.copies.push_back(name(rank));
            files.push_back(std::move(file));
        }
    const auto npcPicture = [](int number) { return Sprintf("data\\char\\npc_%03d.npc", number); };
    std::map<Dweller, std::size_t> drawn; // animals with the same look share a file
    std::map<Dweller, int> trades;        // people have a robe of another colour each
    std::set<int> pictures;               // some inhabitants share a picture
    for (const Subject& subject : AllSubjects())
        for (const Person& person : subject.people)
            if (person.draw && pictures.insert(person.looks.picture).second)
                files.push_back({.name = npcPicture(person.looks.picture),
                                 .make = [&] { return SecondSpriteSet(person.draw(), Stored::Blended); },
                                 .edition = std::string{subject.edition}});
    for (const auto& npc : AllInhabitants()) {
        if (!pictures.insert(npc.picture).second) continue;
        const int trade = npc.dweller < Dweller::Bandit ? trades[npc.dweller]++ : 0;
        if (const auto [twin, first] = drawn.emplace(npc.dweller, files.size()); !first && trade == 0) {
            files[twin->second].copies.push_back(npcPicture(npc.picture));
            continue;
        }
        PictureFile file{.name = npcPicture(npc.picture),
                         .make =
                             [&npc, trade] {
                                 return SecondSpriteSet(Art::DrawDweller(npc.dweller, trade),
                                                        Stored::Blended);
                             },
                         .edition = Sprintf("%d %d", npc.dweller, trade)};
        for (const auto& [avatar, dweller] : Avatars)
            if (dweller == npc.dweller) file.copies.push_back(Sprintf("data\\char\\ava%03d_nrm.dat", avatar));
        if (npc.dweller == Dweller::Villager && trade == 0)
            file.copies.push_back(npcPicture(0)); // for inhabitants whose own picture is missing
        files.push_back(std::move(file));
    }
    auto attacks = [&](std::string name, Dweller dweller) {
        files.push_back(
            {std::move(name), [=] {
                 if (dweller != Dweller::Bandit)
                     return SecondSpriteSet(Art::DrawAttacks(dweller), Stored::Blended);
                 const auto person = Art::DrawDweller(dweller); // for people, who have no attacks of beasts
                 return SecondSpriteSet({person.body, {person.motions[Art::Attack]}}, Stored::Blended);
             }});
    };
    attacks(Sprintf("data\\char\\npc_%03d.attack.npc", FireApe), Dweller::FireApe);
    for (const auto& [avatar, dweller] : Avatars)
        attacks(Sprintf("data\\char\\ava%03d_atk.dat", avatar), dweller);
    files.push_back({"data\\ext\\avatar.dat", AvatarTable});
    for (bool woman : {false, true}) {
        auto number = woman ? 1001 : 1; // the thousands of the number are the sex
        files.push_back({Sprintf("data\\char\\p%04d.dat", number), [=] {
                             return CostumeSpriteSet(Art::DrawFestiveHero(woman),
                                                     CostumeMark + static_cast<std::uint32_t>(number));
                         }});
    }
    // Objects are stored in the older format. Only the portal is translucent.
    for (const auto& object : Objects)
        files.push_back({Sprintf("data\\char\\obj_%03d.obj", object.number), [=] {
                             return FirstSpriteSet(object.draw(), object.number == Portal ? Stored::Blended
                                                                                          : Stored::Shadow);
                         }});
    return files;
}
