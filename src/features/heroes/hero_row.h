#pragma once
// A row of a list about one hero. A button turns it over: his values are on one side, and his skills and equipment on
// the other.
#include "player/cards.h"
#include "ui/table_cell.h"

class HeroRow : public LTableViewCell {
public:
  const eng::Ref<KCardInfoModel>& getCard() const { return card_; }
  void changeViewType(); // turns it over

protected:
  explicit HeroRow(eng::Ref<KCardInfoModel> card);
  // Builds both sides anew. The name is his, or that of his owner. Spread, there is room over the values for gains.
  void showHero(std::string_view name, bool spread = false);
  // For more on the first side, which showHero() takes away again.
  eng::Node* front() const { return front_; }
  void addAmount(std::string_view title, int column, int amount, eng::Color color); // in the upper right part
  void addVeil(eng::Weak<eng::Sprite>& veil, bool on);

  void setTouchedEffect() override { addVeil(pressedVeil_, true); }
  void setNoTouchedEffect() override { addVeil(pressedVeil_, false); }

private:
  void addName(eng::Node* side, std::string_view name);
  void fillBack();

  eng::Ref<KCardInfoModel> card_;
  eng::Sprite *sides_, *front_, *back_; // one above the other, of which one shows
  bool turned_ = false, spread_ = false;
  eng::Weak<eng::Sprite> pressedVeil_;
};
