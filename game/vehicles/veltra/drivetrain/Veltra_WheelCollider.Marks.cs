namespace Quarnby;

// What the tyre leaves on the ground while it skids.
public sealed partial class Veltra_WheelCollider
{
    public bool drawSkid = true;

    /// <summary>Of the tyre, in metres.</summary>
    public float width = 0.25f;

    private int _markedGround;

    /// <summary>The end of its strip; −1 while it draws none.</summary>
    public int lastSkidmark { get; private set; } = -1;

    private void DrawSkidMark(Veltra_CarController car)
    {
        var velocity = car.Rigid?.Velocity ?? default;
        var marks = drawSkid && isSkidding && isGrounded && velocity.Length() > 0.1f;
        // A strip stays on one ground.
        if (!marks || groundIndex != _markedGround)
            (lastSkidmark, _markedGround) = (-1, groundIndex);
        if (!marks || VeltraGroundMaterials?.frictions.ElementAtOrDefault(groundIndex) is not { } ground)
            return;
        lastSkidmark = Veltra_SkidmarksManager.Instance.AddSkidMark(
            wheelHit.Point + (velocity * Time.Delta),
            wheelHit.Normal,
            TotalSlip - ground.slip,
            width,
            lastSkidmark,
            groundIndex
        );
    }
}
