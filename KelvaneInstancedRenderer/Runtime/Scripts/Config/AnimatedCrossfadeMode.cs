namespace Quarnby;

/// <summary>Whether the instances of a prototype begin their fades together, or each when it is due.</summary>
public enum AnimatedCrossfadeMode
{
    PerPrototype,
    PerInstance,
}
