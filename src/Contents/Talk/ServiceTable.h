#pragma once
// Which person offers which service.

#include "Play/NpcServices.h"

#include <optional>

struct Offer {
    NpcService service;
    int argument = 0;
};

// Nothing for a person without a service.
std::optional<Offer> FindOffer(const NpcCall& call);
std::optional<Offer> FindOfferOfObject(const NpcCall& call);
