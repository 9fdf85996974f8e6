namespace Quarnby;

/// <summary>A player who sits: he neither walks nor acts, and nothing pushes him. Whoever seats him also gets him up again.</summary>
public static class Seating
{
    public const string Posture = "IsSitting";

    /// <summary>
    /// Puts down what he carries, and sits where the seat is, looking along it. A seat that moves becomes his parent, or takes
    /// him along in each frame. Without one he only stands still.
    /// </summary>
    public static void SitDown(Node player, Node? seat, string posture = Posture)
    {
        PlayerInteraction.FindCarry(player)?.DropCargoNearby();
        SetOnFoot(player, false);
        if (seat.Live is not { } there)
            return;
        player.SetPlace(there.Position, there.Rotation);
        SetPosture(player, posture, true);
    }

    /// <summary>On free ground: beside the seat, not in it.</summary>
    public static void StandUp(Node player, Vector3 place, float heading, string posture = Posture)
    {
        player.SetPlace(place, Maths.Yaw(heading));
        SetPosture(player, posture, false);
        SetOnFoot(player, true);
    }

    private static void SetOnFoot(Node player, bool walks)
    {
        player.Get<Walker>()?.IsEnabled = walks;
        if (player.Get<ThirdPersonController>() is { } controller)
        {
            controller.HardStop();
            controller.IsEnabled = walks;
        }
        player.Get<PlayerInput>()?.IsEnabled = walks;
        player.Get<TrafficParticipantAdapter>()?.IsEnabled = walks;
        player.Get<PlayerInteraction>()?.SetInteractionEnabled(walks);
    }

    private static void SetPosture(Node player, string posture, bool sits)
    {
        if (posture.Length > 0)
            player.Get<Animator>()?.SetBool(posture, sits);
    }
}
