namespace Quarnby.Engine;

/// <summary>A piece of the physics world that knows its collider.</summary>
internal interface IOwned
{
    Collider Owner { get; }
}
