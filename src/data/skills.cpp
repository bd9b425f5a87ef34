/*
 * Answers skill lookups from loaded tables and edits the links between the player's cards. The
 * tables are filled at init(), while links_ starts empty and is filled through getSkillLinkArr().
 */
#include "data/skills.h"

#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Skills, KSkillSystem::cleanKSkillSystem);

// If a card is listed twice its first row counts, whereas skill_info uses the last.
KSkillLinkInfoList::KSkillLinkInfoList() : Table("chain_linkage", Doubles::FindFirst) {}
KSkillSystem::KSkillSystem() : Table("skill_info") {}

bool KSkillSystem::init() {
  levelUps_ = eng::make<Table<KSkillLevelUpInfo>>("skill_upgrade");
  linkTable_ = eng::make<KSkillLinkInfoList>();
  return Table::init();
}

KSkillInfo* KSkillSystem::getSkillInfoBySkillSerialNum(int serial) const {
  return findOrNamed(serial, &KSkillInfo::setSkillName);
}

KCardSkillLinkInfo* KSkillSystem::getCardSkillLinkInfoByCardId(std::string_view cardId) const {
  auto found = std::find_if(links_.begin(), links_.end(), [&](auto& card) { return card->getCardId() == cardId; });
  return found == links_.end() ? nullptr : found->get();
}

void KSkillSystem::delLinkByCardId(std::string_view cardId) {
  // Removes the card's whole entry; an unknown card changes nothing.
  if (auto* card = getCardSkillLinkInfoByCardId(cardId)) links_.erase(std::find(links_.begin(), links_.end(), card));
}

void KSkillSystem::delLinkedByCardId(std::string_view cardId) {
  for (auto& card : links_)
    for (auto& link : card->links)
      if (link.cardId == cardId) {
        // Resets the place to "0" instead of removing it, so the other links keep their places.
        link = {};
        return;
      }
}

void KCardSkillLinkInfo::setCardSkillLink(std::string cardId, std::string skillSerialNum, int place) {
  if (place >= 0 && place < int(links.size())) links[place] = {std::move(cardId), std::move(skillSerialNum)};
}

eng::Ref<KSkillInfo> Cell<eng::Ref<KSkillInfo>>::read(std::string_view cell) {
  // An unknown serial yields a named substitute, so a filled cell never gives a null reference.
  return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(eng::toInt(cell));
}
