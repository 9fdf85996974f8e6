namespace Quarnby;

/// <summary>
/// Stands in for something that isn't built yet: it has just the members that others call, and answers "none" or the
/// neutral value. The mark goes when the real thing comes.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class PendingAttribute : Attribute;
