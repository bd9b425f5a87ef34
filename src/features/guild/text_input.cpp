// A box in which the player writes: how his guild describes itself, or why another one should take him in.
#include "guild/guild.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/text.h"
#include "support/text_check.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/cursor_text_field.h"
#include "ui/labels.h"

using namespace eng;

namespace {

// One box for two purposes. type_ decides on the title, on whether an empty text is replaced by
// the hint, and on the request that carries the text; guildId_ is used for an application alone.
// The hint loses its line breaks before it is shown in the field.
class NGuildInputLayer : public Modal {
public:
  // An application without a text of its own carries the hint.
  NGuildInputLayer(NGuildInputType type, std::string_view hint, int guildId)
      : Modal(-128, 128), type_(type), hint_(KCommonFunction::getStringWithout(hint, "\n")), guildId_(guildId) {
    auto* box = put(this, slice("alertView_box.png", DS(236, 160)), {.at = middle() + DP(0, 30)});
    put(box, picture("guild_my_editDes_title.png"), {.at = DP(118, 136)});
    put(box, fitted(told(type == ApplicationInput ? "B-207" : "B-608"), D(15), DS(180, 20)),
        {.at = DP(118, 136), .color = Color{255, 220, 79}});
    put(box, slice("guild_my_desBack.png", DS(200, 60)), {.at = DP(118, 91)});
    field_ = put(box, make<NCursorTextField>(hint_, D(13), DS(186, 52), "Arial"), {.at = DP(118, 91)});
    // Counts bytes, not characters: in UTF-8, letters outside ASCII take two or more, so fewer of
    // them fit.
    field_->setMaxBytes(40);
    put(box, captioned("btn_confirm_normal.png", DS(90, 40), {this, &NGuildInputLayer::changeAction}),
        {.at = DP(70, 34)});
    put(box, captioned("btn_cancel_normal.png", DS(90, 40), {this, [this] { closeScreen(this); }}),
        {.at = DP(166, 34)});
    NGuildManager::closeWithGuild(this);
  }

private:
  void changeAction() {
    field_->close();
    std::string text = field_->text();
    // Comes before the check, so the hint is tested like a written text. An empty description is
    // not replaced.
    if (text.empty() && type_ == ApplicationInput) text = hint_;
    // A true result means refusal here. The box stays open, so the player can change his text.
    if (CommonFunction::validateNickName(text)) return void(alert("B-216"));
    // Puts a space before a leading line break, which itself stays: "\nHello" becomes " \nHello".
    if (text.starts_with('\n')) text = " " + text;
    // Closing may drop the last other reference to this box, and type_ and guildId_ are still read
    // afterwards.
    const Ref<Node> keep(this);
    closeScreen(this);
    auto* guild = NGuildManager::shareGuildSystem();
    if (type_ == ApplicationInput) guild->request383(guildId_, text);
    else guild->request393(text);
  }

  const NGuildInputType type_;
  const std::string hint_;
  const int guildId_;
  NCursorTextField* field_;
};

// The caller's list has a fixed order: the type, the hint, the id of the guild.
const screens::Row row("NGuildInputLayer", [](const Value& about) {
  return make<NGuildInputLayer>(NGuildInputType(about.list()->number(0)), about.list()->text(1),
                                about.list()->number(2));
});

} // namespace
