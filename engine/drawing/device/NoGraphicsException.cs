namespace Quarnby.Engine;

/// <summary>This machine can't draw the game; the message says why, in one line for the player.</summary>
public class NoGraphicsException(string message) : Exception(message);
