#pragma once
// Stores one value of any type, which is created on first use. So a subject can declare its data in the
// only file that needs it. The data exist as long as the player, character or account to which they
// belong:
//
//     struct Purse { std::uint64_t gold = 500; };
//     player.character->Its<Purse>().gold -= price;

#include <map>
#include <memory>
#include <typeindex>
#include <utility>

class Owner {
public:
    template <typename T, typename... From>
    T& Its(From&&... from) {
        auto& kept = m_kept[typeid(T)];
        if (!kept) kept = std::make_shared<T>(std::forward<From>(from)...);
        return *static_cast<T*>(kept.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> m_kept;
};
