namespace Quarnby.Content;

/// <summary>On a static method <c>(Scene scene)</c>: adds something to the scene "Game" that belongs to no place, such as managers.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class JoinsGameAttribute : Attribute;
