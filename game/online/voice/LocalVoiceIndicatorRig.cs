namespace Quarnby;

/// <summary>Holds the player's own badge above him while he transmits.</summary>
public sealed class LocalVoiceIndicatorRig : Manager<LocalVoiceIndicatorRig>
{
    private const float HeightOnFoot = 2.15f,
        HeightInVehicle = 3.1f;

    private VoiceSpeakingIndicator _indicator = null!;
    private RoofHeight _roof;

    /// <summary>None where there is no player.</summary>
    public static LocalVoiceIndicatorRig? GetOrCreate()
    {
        if (Instance is not null || LocalPlayerRig.PlayerTransform is null)
            return Instance;
        var node = Scenes.Active.Add("LocalVoiceIndicator");
        var indicator = VoiceSpeakingIndicator.CreateFor(node, "LocalVoiceIndicator");
        indicator.Node.LocalPosition = Vector3.Zero;
        return node.Add<LocalVoiceIndicatorRig>(rig => rig._indicator = indicator);
    }

    protected override void LateFrame()
    {
        if (_indicator.Node.IsActive && !FollowPlayer())
            _indicator.HideNow();
    }

    public void SetState(bool transmitting, bool speaking)
    {
        if (transmitting && FollowPlayer())
            _indicator.Show(speaking);
        else
            _indicator.HideNow();
    }

    private bool FollowPlayer()
    {
        var vehicle = CarEnterExit.CurrentDrivenCar?.Node;
        if ((vehicle ?? LocalPlayerRig.PlayerTransform) is not { } speaker)
            return false;
        Node.Position = speaker.Position + new Vector3(0, vehicle is null ? HeightOnFoot : _roof.Above(vehicle, HeightInVehicle), 0);
        Overhead.FaceViewer(Node);
        return true;
    }
}
