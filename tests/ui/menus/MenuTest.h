#pragma once

#include "engine/data/Record.h"
#include "engine/sound/AudioSnapshot.h"
#include "engine/ui/UiTest.h"
#include "ui/menus/Menu.h"

namespace quib {

/// A game that consists only of menus.
class MenuTest : public UiTest {
protected:
    MenuTest() { manager.OnTopMenuChanged.Subscribe(&tops, &Tops::Add); }

    /// With these fields: MakeMenu(MenuId::Main, R"("locking": true)").
    Menu& MakeMenu(MenuId id, const std::string& fields = "") {
        const std::string name(NameOf(id));
        Object& object = Object::Create(name);
        object.Add<Canvas>();
        return object.Add<Menu>([&](Menu& menu) {
            FromJson(menu, "{\"menuId\": \"" + name + "\"" + (fields.empty() ? "" : ", ") + fields + "}",
                     name);
        });
    }

    /// The menus that have become the topmost one since the last call.
    std::vector<MenuId> TakeTops() { return std::exchange(tops.ids, {}); }

    MenuManager& manager = Make<MenuManager>("menus");

private:
    struct Tops : Tracked {
        void Add(Menu* menu) { ids.push_back(menu ? menu->OwnId() : MenuId::None); }
        std::vector<MenuId> ids;
    } tops;
};

}  // namespace quib
