#pragma once

#include "engine/motion/ease.h"

#include <string_view>

namespace engine {
class Fields;
class Image;
}  // namespace engine

// What the animations of popups share.

namespace ui {

// From clear to that much black. Nothing without a curtain.
void DarkenCurtain(engine::Image* curtain, float alpha, float seconds);

// A field that a template sets by the name of an ease. An unknown name is reported.
void AddEaseField(engine::Fields& fields, std::string_view name, engine::Ease& ease);

}  // namespace ui
