namespace Quarnby.Engine;

public sealed record ProductDefinition(string Id, ProductKind Kind);
