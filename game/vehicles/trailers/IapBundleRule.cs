namespace Quarnby;

/// <summary>The trailer that comes with a vehicle model from the store.</summary>
public sealed record IapBundleRule(string vehicleModelId, TrailerData? bundledTrailer);
