namespace Quarnby.Content;

/// <summary>What an animal is built of, so that it can stand still as one model or move in parts.</summary>
/// <param name="Neck">With the head, from the nape on.</param>
/// <param name="Leg">From the hip down.</param>
/// <param name="Hip">The right one in front; the others mirror it.</param>
internal sealed record BeastParts(Action<ModelKit> Trunk, Action<ModelKit> Neck, Action<ModelKit> Leg, Vector3 Nape, Vector3 Hip)
{
    /// <summary>Degrees by which it raises its head to look around.</summary>
    public float LiftsHeadBy { get; init; }

    public IEnumerable<Vector3> Hips => [Hip, Hip with { X = -Hip.X }, Hip with { Z = -Hip.Z }, Hip with { X = -Hip.X, Z = -Hip.Z }];

    public void Build(ModelKit kit)
    {
        Trunk(kit);
        using (kit.At(Nape.X, Nape.Y, Nape.Z))
            Neck(kit);
        foreach (var hip in Hips)
            using (kit.At(hip.X, hip.Y, hip.Z))
                Leg(kit);
    }
}
