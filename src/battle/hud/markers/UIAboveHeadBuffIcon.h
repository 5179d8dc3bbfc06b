/*
 * Ties a sign to one kind of buff: it looks for the buff when enabled, then follows the added and
 * expired events of the element, and the remembered buff decides whether the sign is wanted.
 */
#pragma once

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "battle/hud/markers/UIAboveHeadElement.h"

namespace quib {

/// A sign that is shown while the element has a buff of this kind.
template <class T>
class UIAboveHeadBuffIcon : public UIAboveHeadElement {
protected:
    void OnEnabled() override {
        const UIAboveHead* row = UI();
        element = buffOnMainPlayer ? HeroBattle::Current().MainPlayer() : row ? row->Target() : nullptr;
        if (!element) return;
        WhileEnabled(element->OnBuffAdded, &UIAboveHeadBuffIcon::BuffAdded);
        WhileEnabled(element->OnBuffExpired, &UIAboveHeadBuffIcon::BuffExpired);
        // Finds a buff that was there before the subscription, for which no event will come.
        SetBuff(element->GetBuff<T>());
    }

    bool buffOnMainPlayer = false;  // instead of the element below

private:
    void BuffAdded(CellElement&, ElementBuff& added) {
        if (auto* wanted = dynamic_cast<T*>(&added)) SetBuff(wanted);
    }
    void BuffExpired(CellElement&, ElementBuff& expired) {
        // Compared by identity, so the end of another buff, even of the same kind, leaves the sign
        // alone.
        if (buff == &expired) SetBuff(nullptr);
    }
    void SetBuff(T* value) {
        buff = value;
        SetShouldBeVisible(value);
    }

    Ref<CellElement> element;
    Ref<ElementBuff> buff;
};

}  // namespace quib
