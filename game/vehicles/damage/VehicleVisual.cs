namespace Quarnby;

/// <summary>What shows a vehicle's damage, found once. Parts stay listed while they lie on the road.</summary>
public sealed record VehicleVisual(Node root, List<ModelRenderer> renderers, List<VehicleDetachablePart> parts);
