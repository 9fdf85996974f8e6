namespace Quarnby.Engine;

/// <summary>
/// On a static method without parameters: runs once in each run of the game. A class with mutable statics has one at
/// <see cref="StartStage.Earliest"/>, so that a second run in the same process begins like the first.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AtStartAttribute(StartStage stage) : Attribute
{
    internal StartStage Stage { get; } = stage;
}
