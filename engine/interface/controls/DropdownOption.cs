namespace Quarnby.Engine;

public readonly record struct DropdownOption(string Text, Sprite? Picture = null);
