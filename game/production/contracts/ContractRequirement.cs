namespace Quarnby;

/// <summary>So many units of a resource: asked for by a contract, or given by it.</summary>
public readonly record struct ContractRequirement(ResourceType resourceType, int amount);
