namespace Quarnby.Content;

/// <summary>
/// On a static method <c>(Node site, Place place)</c>: fills the places of the plan with this id, or all of this kind that
/// have no builder of their own. The site stands in the middle of the level plot and looks along its front.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class BuildsPlaceAttribute(string idOrKind) : Attribute
{
    public string IdOrKind { get; } = idOrKind;
}
