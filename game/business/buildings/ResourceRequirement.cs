namespace Quarnby;

/// <summary>Units taken from the warehouse; less than one counts as nothing.</summary>
public readonly record struct ResourceRequirement(ResourceType resourceType, int amount);
