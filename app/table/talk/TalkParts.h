/*
 * Declares the call that registers the chat Part.
 */
#pragma once

class PartConfig;

void addTalkParts(PartConfig &config);
