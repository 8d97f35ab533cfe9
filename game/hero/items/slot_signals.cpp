#include "game/hero/items/slot_signals.h"

#include "game/player/indicators/indicator_component.h"

// Each slot has two signals. The first one reports a new item for the slot. The second one, with `Up` in its name,
// reports that the player can upgrade the slot. `dot` is shown while one of them is on.
void ListenToSlot(IndicatorComponent& dot, FigureType figure) {
  switch (figure) {
    case FigureType::fire: return dot.Add<HeroGadgetFireSignal, HeroGadgetUpFireSignal>();
    case FigureType::poison: return dot.Add<HeroGadgetPoisonSignal, HeroGadgetUpPoisonSignal>();
    case FigureType::ice: return dot.Add<HeroGadgetIceSignal, HeroGadgetUpIceSignal>();
    case FigureType::electro: return dot.Add<HeroGadgetElectroSignal, HeroGadgetUpElectroSignal>();
    case FigureType::beast: return dot.Add<HeroGadgetBeastSignal, HeroGadgetUpBeastSignal>();
    default: return;
  }
}

void ListenToSlot(IndicatorComponent& dot, EquipmentType type) {
  switch (type) {
    case EquipmentType::helmet: return dot.Add<HeroEquipHelmetSignal, HeroEquipUpHelmetSignal>();
    case EquipmentType::armor: return dot.Add<HeroEquipArmorSignal, HeroEquipUpArmorSignal>();
    case EquipmentType::boots: return dot.Add<HeroEquipBootsSignal, HeroEquipUpBootsSignal>();
    default: return;
  }
}

void ListenToSlot(IndicatorComponent& dot, JewelrySlotType slot) {
  switch (slot) {
    case JewelrySlotType::ring_1: return dot.Add<HeroJewelryRingSignal, HeroJewelryUpRing1Signal>();
    case JewelrySlotType::ring_2: return dot.Add<HeroJewelryRingSignal, HeroJewelryUpRing2Signal>();
    case JewelrySlotType::bracelet_1: return dot.Add<HeroJewelryBraceletSignal, HeroJewelryUpBracelet1Signal>();
    case JewelrySlotType::bracelet_2: return dot.Add<HeroJewelryBraceletSignal, HeroJewelryUpBracelet2Signal>();
    case JewelrySlotType::necklace: return dot.Add<HeroJewelryNecklaceSignal, HeroJewelryUpNecklaceSignal>();
    default: return;
  }
}
