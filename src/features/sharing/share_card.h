#pragma once
// A card in the frame of pictures that are shared, with a title above and the player's name below:
//
//   overlayScreen(KShareImgLayer::create(framedCard(LHearCard::createCard(hero), title).get(), ShareDraw));
#include "engine/scene/node.h"

#include <string_view>

eng::Ref<eng::Node> framedCard(eng::Ref<eng::Node> card, std::string_view title);
