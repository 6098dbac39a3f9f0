#pragma once
// Who offers what.

#include "Play/NpcServices.h"

#include <optional>

struct Offer {
    NpcService service;
    int argument = 0;
};

// Nothing for somebody who only stands there.
std::optional<Offer> FindOffer(const NpcCall& call);
std::optional<Offer> FindOfferOfObject(const NpcCall& call);
