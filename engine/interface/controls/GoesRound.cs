namespace Quarnby.Engine;

/// <summary>On a block of controls: past the end of a row, where nothing else lies, the selection goes on at its other end.</summary>
public sealed class GoesRound : Component;
