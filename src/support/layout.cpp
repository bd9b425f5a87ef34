#include "support/layout.h"

#include "engine/scene/stage.h"

static eng::Size window;
static float scale = 1; // points in a unit

void CCPDefine::unitIdentifier() {
  window = eng::stage().windowSize();
  scale = screenClass() == 2 ? 2 : 1;
}
int CCPDefine::screenClass() { return window == eng::Size{640, 960} ? 2 : window == eng::Size{320, 568} ? 1 : 0; }
eng::Size CCPDefine::getWindowSize() { return window; }

float CCPDefine::extraHeight() { return float(int(window.h) % int(dValue(480))); }

float CCPDefine::dValue(float units) { return units * scale; }
float CCPDefine::fValue(float points) { return points / scale; }
eng::Vec CCPDefine::dCCPointMake(float x, float y) { return {dValue(x), dValue(y)}; }
eng::Vec CCPDefine::cCCPointMake(float x, float y) { return {window.w / 2 + dValue(x), window.h / 2 + dValue(y)}; }
eng::Vec CCPDefine::ltCCPointMake(float x, float y) { return {dValue(x), window.h - dValue(y)}; }
eng::Vec CCPDefine::rtCCPointMake(float x, float y) { return {window.w - dValue(x), window.h - dValue(y)}; }
eng::Vec CCPDefine::lbCCPointMake(float x, float y) { return dCCPointMake(x, y); }
eng::Vec CCPDefine::rbCCPointMake(float x, float y) { return {window.w - dValue(x), dValue(y)}; }
eng::Rect CCPDefine::dCCRectMake(float x, float y, float w, float h) {
  return {dValue(x), dValue(y), dValue(w), dValue(h)};
}
