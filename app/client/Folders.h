#pragma once

class PartConfig;

// What the folders listed in app/CMakeLists.txt bring. The build writes these two from Folders.cpp.in.
void registerQmlTypes();
void registerParts(PartConfig &config);
