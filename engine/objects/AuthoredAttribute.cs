namespace Quarnby.Engine;

/// <summary>
/// On a private field: a setting, which a copy of the component takes over as it does public fields and properties.
/// On a class: a small record inside a component, which is copied with it instead of being shared.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class AuthoredAttribute : Attribute;
