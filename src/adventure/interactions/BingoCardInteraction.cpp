/*
 * Hands over to the BingoManager and returns an empty routine, so nothing here waits for the card
 * to close.
 */
#include "adventure/interactions/BingoCardInteraction.h"

#include "engine/data/Describe.h"
#include "ui/bingo/BingoManager.h"

namespace quib {

REGISTER_COMPONENT(BingoCardInteraction)

Routine BingoCardInteraction::Interact() {
    if (BingoManager* card = BingoManager::Instance()) card->Show();
    return {};
}

}  // namespace quib
