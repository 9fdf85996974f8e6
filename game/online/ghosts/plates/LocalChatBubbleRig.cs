/*
 * Keeps one chat bubble over the local player: Create builds it on a node of its own, Show hands
 * it the text, and LateFrame moves that node while the bubble is visible.
 */
namespace Quarnby;

/// <summary>Holds what this player said above their own head.</summary>
public sealed class LocalChatBubbleRig : Component
{
    private const float HeightOnFoot = 2.5f,
        HeightInVehicle = 3.2f;

    private IChatBubble _bubble = null!;
    private RoofHeight _roof;

    public static LocalChatBubbleRig Create(Font? font)
    {
        var node = Scenes.Active.Add("LocalChatBubble");
        var bubble = ChatBubbleFactory.Create(node, font);
        bubble.Root.LocalPosition = Vector3.Zero;
        return node.Add<LocalChatBubbleRig>(rig => rig._bubble = bubble);
    }

    protected override void LateFrame()
    {
        if (!_bubble.IsVisible)
            return;
        var vehicle = CarEnterExit.CurrentDrivenCar?.Node;
        if ((vehicle ?? LocalPlayerRig.PlayerTransform) is not { } speaker)
        {
            _bubble.Root.IsActive = false;
            return;
        }
        // The place comes first, because FaceViewer scales by the distance to the camera. In a
        // vehicle the height is at least 3.2, more under a higher roof.
        Node.Position = speaker.Position + new Vector3(0, vehicle is null ? HeightOnFoot : _roof.Above(vehicle, HeightInVehicle), 0);
        Overhead.FaceViewer(Node);
    }

    public void Show(string? text) => _bubble.Show(text);
}
