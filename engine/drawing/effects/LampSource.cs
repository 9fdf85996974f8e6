namespace Quarnby.Engine;

/// <summary>One lamp at its node's place; a beam follows the node's forward axis.</summary>
public sealed class LampSource : LampGroup
{
    public LampLight Light = LampLight.Street;

    private LampLight _placed;

    public bool IsBeam { get; set; }

    internal override ReadOnlySpan<LampLight> Placed()
    {
        var forward = Node.Forward;
        _placed = Light with { Position = Node.Position, Beam = IsBeam ? new Vector2(forward.X, forward.Z) : Vector2.Zero };
        return new(in _placed);
    }
}
