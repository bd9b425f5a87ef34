#pragma once
// Pictures in a form that no other program on the device takes for pictures. "x.png" lies there as "x.map" and "x.jpg"
// as "x.maj"; whoever asks for them by the usual name gets the usual bytes.
#include <string>
#include <string_view>

std::string protectPicture(std::string_view bytes);
bool isProtectedPicture(std::string_view bytes);
void readProtectedPictures(); // from now on
