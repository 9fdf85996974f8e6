namespace Quarnby;

// How it makes room again when it stands nose to nose with the player on a junction.
public sealed partial class TrafficCar
{
    private const float BacksAtMost = 5,
        BackingSpeed = 1.5f;
    private const float RoomBehind = 2;

    private float _backLeft;

    private bool IsBacking => _backLeft > 0;

    /// <summary>Begins to back off when nothing else helps.</summary>
    private void ConsiderBacking()
    {
        if (!IsStuckOnJunction || IsBacking || !IsFacingTrouble || !IsFreeBehind())
            return;
        _backLeft = BacksAtMost;
        StandsFor = 0;
    }

    private bool IsFacingTrouble =>
        (_isSeen && _seenSpeed < 0.3f && _seenGap < RoomToPass) || (FindLeader(out var gap, out _) && gap < StandingGap + 1);

    /// <summary>Rolls back the way it came: the wheels stay as they are.</summary>
    private void BackOff(float seconds)
    {
        _backLeft -= MathF.Max(0.2f, -Speed) * seconds;
        _lookIn -= seconds;
        if (_lookIn <= 0)
        {
            _lookIn = LooksEvery;
            if (!IsFreeBehind())
                _backLeft = 0;
        }
        var body = Body!;
        var torque = body.Mass * Math.Clamp(BackingSpeed + Speed, -1, 1) * Wheels[0].Radius / 2;
        for (var i = 0; i < Wheels.Length; i++)
        {
            Wheels[i].MotorTorque = i < 2 && IsBacking ? -torque : 0;
            Wheels[i].BrakeTorque = IsBacking ? 0 : body.Mass;
        }
    }

    private bool IsFreeBehind()
    {
        Physics.SphereCastAll(Node.Position + new Vector3(0, 0.95f, 0), HalfWidth, -Node.Forward, Hits, (Length / 2) + RoomBehind);
        foreach (var hit in Hits)
            if (hit.Body != Body && hit.Collider is not TerrainCollider)
                return false;
        return true;
    }
}
