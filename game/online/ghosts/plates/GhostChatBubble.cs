namespace Quarnby;

/// <summary>The plain bubble, for a scene that has no layout of one.</summary>
public sealed class GhostChatBubble : ChatBubbleBase
{
    public const float DefaultLocalY = 0.85f;
    private const float CanvasScale = 0.011f,
        PanelWidth = 280,
        MinPanelHeight = 48,
        MaxPanelHeight = 150,
        PadX = 12,
        PadY = 8,
        FontSize = 26;

    private static readonly Color BgColor = new(0.05f, 0.07f, 0.11f, 0.82f);

    private Label _text = null!;

    public static GhostChatBubble Create(Node parent, Font? font)
    {
        var node = new Node("ChatBubble", parent) { IsActive = false };
        (node.LocalPosition, node.LocalScale) = (new(0, DefaultLocalY, 0), new(CanvasScale));
        node.Add<Canvas>(static canvas => (canvas.IsInWorld, canvas.Order) = (true, 10));
        (node.Rect.Pivot, node.Rect.ExtraSize) = (new(0.5f, 0), new(PanelWidth, MinPanelHeight));
        PartyUiBuild.Stretch(PartyUiBuild.CreateImage("Bg", node, BgColor, raycast: false).Rect);
        var text = PartyUiBuild.CreateText("Text", node, FontSize, Theme.Text, Anchor.Centre, font, wrap: true).Verbatim();
        text.Overflows = false;
        PartyUiBuild.Stretch(text.Rect, PadX, PadY, -PadX, -PadY);
        return node.Add<GhostChatBubble>(bubble => bubble._text = text);
    }

    protected override bool Write(string message)
    {
        _text.Text = message;
        var height = _text.MeasureText(PanelWidth - (2 * PadX)).Y + (2 * PadY);
        Node.Rect.ExtraSize = new(PanelWidth, Math.Clamp(height, MinPanelHeight, MaxPanelHeight));
        return true;
    }
}
