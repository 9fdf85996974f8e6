namespace Quarnby.Content;

/// <summary>
/// On a static method <c>(Plot plot)</c>: sets props (buildings, hedges, crates) on the place with this id, or on all of this
/// kind. A place may have many. They run once a process and beside the game, so they touch no scene.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class DressesPlaceAttribute(string idOrKind) : Attribute
{
    public string IdOrKind { get; } = idOrKind;
}
