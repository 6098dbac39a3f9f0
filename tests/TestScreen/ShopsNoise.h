#pragma once
// A player in the shop for points, at a merchant, and at the pages of the membership, while the server sends random
// packets.
//
//     ShopsNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "CashShop/CashShopData.h"
#include "CashShop/StringTable.h"
#include "ItemStore/ItemStore.h"
#include "Premium/Premium.h"
#include "Shop/Shopping.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/PressAnything.h"
#include "TestScreen/TestGame.h"

struct ShopsNoise : TestGame {
    static constexpr NoisyPacket Packets[] = {
        {7, {2, 4, 6, 7, 8, 10, 11, 13, 15, 18, 19, 21}}, {179, {1, 2, 6, 8}}, {140, {71, 73, 75, 77}}};

    Shopping shopping{tools};
    ItemStore store{tools};
    Premium premium{tools, shopping};
    CashShopData shop{tools};

    ShopsNoise() { Start(); }

    // Presses something that can be seen, or turns to another page.
    void Act(std::span<const std::byte> body) {
        const std::size_t which = ChoiceOf(body);
        if (which % 5 == 0) return premium.ShowPage(static_cast<int>(which % 3));
        PressAnything(ui, which);
    }

    // Reads the same bytes as if they were each of the shop's files.
    void ReadFiles(std::span<const std::byte> bytes) const {
        (void)ReadStringTable(bytes);
        for (const char* name : {"data\\ext\\CashShop.QX.tdat", "data\\CashShopCart.dat"})
            WriteWholeFile(files.folder.Resolve(name), bytes);
        Shelves{}.Load(files.folder);
        (void)ShopCart{files.folder}.lines();
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        SayNoise(*this, bytes, [this](std::span<const std::byte> body, int which) {
            constexpr Milliseconds moment = 900;
            Frame(moment);
            screen.Frame(1);
            if (which >= 0) Act(body);
        });
        Render();
        ReadFiles(bytes);
        shop.Close();
        ui.windows.CloseAllWindows();
        places.reset.Run(ResetPlace::CashShop);
        screen.log.lines.clear();
        if (shop.openOrder.exists() || !shop.view().empty()) return "Something is left of the shop";
        return ui.held.HoldsWorld() ? "The world is still held" : "";
    }
};
