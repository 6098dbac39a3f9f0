/*
 * Mixes random packets with what a working hero does: opening windows, training, marking a day and
 * clicking a rock. Hear puts the tool into the hero's hand, lets an action and a frame follow the
 * packets, and at the end compares the state of the parts with their limits. It resets nothing
 * itself, so an object that hears several inputs carries its state from one to the next.
 */
#pragma once
// A hero with a profession and a pickaxe, while the server sends random packets about life skills, training
// and attendance.
//
//     CallingNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Attendance/Attendance.h"
#include "Jobs/Jobs.h"
#include "LifeSkills/LifeSkills.h"
#include "Meridians/Meridians.h"
#include "TestScreen/HeroWorld.h"
#include "TestScreen/PacketNoise.h"

struct CallingNoise : HeroWorld {
    static constexpr NoisyPacket Packets[] = {
        {8, {2, 4}}, {143, {1, 2, 3}}, {250, {2, 3, 5, 7}}, {204, {0}}, {212, {25}}};
    static constexpr std::uint32_t Rock = 9;

    CallingNoise() : HeroWorld{221, {12, 22}} {
        Start();
        // The rock stands on the cell that Act clicks, so the two positions have to change
        // together.
        server.Says(Npc(Rock, 1924, true, {13, 22}));
        Frame();
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        // Given again for every input, since earlier packets may have taken it away.
        GiveTool();
        SayNoise(*this, bytes, [this](auto, int act) {
            if (act >= 0) Act(act);
            Frame();
        });
        screen.Frame();
        return WhatIsWrong();
    }

private:
    void GiveTool() {
        constexpr std::uint32_t pickaxe = 28001;
        equip_data tool;
        tool.type = ItemType::Weapon;
        tool.serial = pickaxe;
        tool.id = 7;
        tool.amount = 1;
        (void)world.items.Put({ItemContainer::Worn, 4}, tool);
    }

    void Act(int act) {
        constexpr int windows[] = {WindowId::ChangeJobs, WindowId::HardPulseInterface,
                                   WindowId::cAttendance_UI};
        // Counted anew for each action, because packets may change the list. If it is empty,
        // action 3 skips the division by zero and ends up as a click on the rock. With five points
        // and the last one, 4, chosen, the next choice is 1.
        const int points = static_cast<int>(meridians.points().size());
        if (act < 3)
            ui.windows.Toggle(windows[act]);
        else if (act == 3 && points > 0)
            meridians.Choose((meridians.chosen() + 2) % points);
        else if (act == 4)
            meridians.Drill();
        else if (act == 5)
            book.Mark();
        else
            Click({13, 22});
    }

    std::string WhatIsWrong() const {
        for (int row = 0; row < Attendance::Rows; ++row)
            if (book.days(row) > Attendance::MostDays)
                return Sprintf("Row %d has %d days", row, book.days(row));
        // With an empty list even 0 counts as wrong, so the choice has to be negative then.
        if (meridians.chosen() >= std::ssize(meridians.points())) return "There is no such point";
        // The animation may show work only while the world agrees that the hero is at his trade.
        if (world.hero().animation.works && !world.ask.worksAtTrade())
            return "The hero looks as if he worked";
        return {};
    }

    Jobs jobs{tools};
    Meridians meridians{tools};
    LifeSkills lifeSkills{tools};
    Attendance book{tools};
};
