#pragma once
// Pieces of equipment and props as the server describes them. What is cut off does not count.
#include "player/equipment_system.h"

namespace records {

EquipList equips(const Fields& answer, int from);
PropList props(const Fields& answer, int from);
void takePush(const Fields& push); // of what has changed in the bag: its kind, a field without meaning, and the records

} // namespace records
