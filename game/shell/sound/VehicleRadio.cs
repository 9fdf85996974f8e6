namespace Quarnby;

[Pending]
public sealed class VehicleRadio : Component
{
    /// <summary>The player sits inside.</summary>
    public void TurnOn() { }

    /// <summary>It goes on playing, muffled, for whoever stands around.</summary>
    public void SetOutside() { }
}
