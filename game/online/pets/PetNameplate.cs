namespace Quarnby;

/// <summary>The name that floats above a dog.</summary>
public sealed class PetNameplate : Component
{
    private const float VisibleDistance = 28,
        ShrinksWithin = 5,
        MetresPerUnit = 0.004f;

    private Label _text = null!;

    public static PetNameplate Attach(Node host, float height, string text)
    {
        var node = new Node("PetNameplate", host) { LocalPosition = new(0, height, 0), LocalScale = new(MetresPerUnit) };
        node.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        var label = PartyUiBuild.CreateText("Name", node, 40, new(1, 0.92f, 0.7f, 1), Anchor.Centre, PartyUiBuild.Font).Bold().Verbatim();
        (label.OutlineWidth, label.OutlineColor) = (3, Color.Black.WithAlpha(220 / 255f));
        (label.Text, label.Rect.ExtraSize) = (text, new(800, 60));
        return node.Add<PetNameplate>(plate => plate._text = label);
    }

    protected override void LateFrame()
    {
        if (Camera.Main.Live is not { } camera)
            return;
        _text.IsEnabled = Vector3.Distance(camera.Node.Position, Node.Parent!.Position) < VisibleDistance;
        if (!_text.IsEnabled)
            return;
        Billboard.Face(Node, camera, Billboard.Mode.LookAtCamera);
        // The dog walks just where the camera is.
        Node.LocalScale = new(MetresPerUnit * Math.Clamp(Vector3.Distance(camera.Node.Position, Node.Position) / ShrinksWithin, 0.1f, 1));
    }

    public void SetText(string text) => _text.Text = text;
}
