#pragma once
// The weather: clouds gather, rain falls, lightning strikes and thunder follows; on fine days petals drift down.
// The server orders each change, which then happens gradually.
//
//     sky.Obey(Sky::Rain);
//     sky.Move(); // once a frame

#include "Graphic/Quads.h"
#include "Support/Beat.h"
#include "World/World.h"

#include <optional>

// The weather that is possible in a zone (ZoneInfo::weather). The others have a light of their own, see SkyPainter.
namespace ZoneWeather {
enum : int {
    Snow = -2,
    Fog = -1,
    Open = 0,
    BossLight = 1, // which a boss can change
    Dark = 2,
    RainOnly = 8,    // without a light of its own
    LightsOnly = 10, // the characters' lights
};
}

class Sky {
public:
    enum Order {
        Clear = 1,
        Clouds = 2,
        Rain = 3,
        RainEnds = 4,
        Snow = 10, // developers see this and the petals in every zone, until the next order
        Thunder = 11,
        WeddingBegins = 21,
        WeddingEnds,
        Petals = 49,
        OtherPetals
    };

    Sky(World& world, const GameOption& option);

    void Obey(int order); // orders of the server arrive here by themselves
    void LetPetalsFall(bool fall);
    void Move();
    void Reset();

    int clouds() const { return HasClouds() ? m_clouds : 0; } // opacity of the clouds
    bool foggy() const; // the player can switch fog off, but rain always brings it
    bool dropsShine() const { return m_world.now() < m_shineUntil; }

    // A white flash over the whole picture.
    struct Flash {
        int alpha;
        Blend blend;
    };
    std::optional<Flash> flash() const;

    static constexpr PointF Wind{-3, 17}; // how far rain moves in each step, in pixels
    // A drop or petal; the position is in the view. The nearer it is, the larger and faster.
    struct Falling {
        PointF at;
        float near = 1; // 0.4 to 1
        float angle = 0;
        bool falls = false;
    };
    std::span<const Falling> drops() const { return m_drops; }
    std::span<const Falling> flakes() const { return m_flakes; }
    std::span<const Falling> petals() const { return m_petals; }
    int petalStrength() const { return m_petalStrength; } // 0 to 16
    bool otherPetals() const;                             // one zone has petals of its own

private:
    const ZoneInfo* zone() const;
    bool CanRain() const;   // elsewhere a storm only brings clouds and lightning
    bool HasClouds() const; // everywhere but in the snow
    void Strike();
    void MoveRain();
    void MoveSnow();
    void MovePetals();
    void Begin(Falling& one, int above, bool anywhere = false);

    World& m_world;
    const GameOption& m_option;

    int m_order = Clear; // the last one
    bool m_cloudy = false, m_rains = false, m_wedding = false;
    int m_clouds = 0;
    Beat m_cloudStep{100}, m_fallStep{16}, m_petalStep{50};
    int m_flashing = -1; // index into the steps of the flash; -1: none
    Milliseconds m_struck = 0, m_shineUntil = 0;
    std::vector<Milliseconds> m_thunder; // when each thunder will be heard
    int m_rolled = 0;

    std::size_t m_raining = 0; // number of drops, which grows
    bool m_petalsFall = false;
    int m_petalStrength = 0;
    std::array<Falling, 240> m_drops{};
    std::array<Falling, 128> m_flakes{};
    std::array<Falling, 80> m_petals{};
    std::vector<Hook> m_hooks;
};
