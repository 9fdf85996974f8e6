/*
 * Builds a see-through button in the top right corner of the debug canvas, which opens and closes
 * the panel. Started builds it once, and Frame then shows it only while there is a touch screen.
 */
namespace Quarnby;

// The way in where there is no keyboard.
public sealed partial class DebugManager
{
    public const string CanvasName = "DebugCanvas";
    public const int CanvasOrder = 9999;

    public bool showMobileButton = true;
    public float buttonSize = 80;
    public float buttonAlpha = 0.3f;

    private Node? _mobileButtonObj;

    /// <summary>
    /// A canvas of that name already in the scenes is reused; otherwise one is made under this
    /// manager's node. TakeScreenshot hides the same canvas.
    /// </summary>
    private Canvas GetDebugCanvas() =>
        Scenes.FindAll<Canvas>().Find(static canvas => canvas.Node.Name == CanvasName)
        ?? new Node(CanvasName, Node).Add<Canvas>(static canvas => canvas.Order = CanvasOrder);

    private void CreateMobileButton()
    {
        // With the option off, _mobileButtonObj stays null and Frame passes over it.
        if (!showMobileButton)
            return;
        var button = _mobileButtonObj = new Node("DebugButton", GetDebugCanvas().Node) { IsActive = false };
        button.Rect.Size(buttonSize, buttonSize).At(Anchor.TopRight, 10, 10);
        button.Add<Image>().Color = Color.Black.WithAlpha(buttonAlpha);
        Listen(button.Add<Button>().Clicked, TogglePanel);

        var text = new Node("Text", button).Add<Label>().Fill();
        text.Text = "DBG";
        // The letters scale with the button: a size of 80 gives 24.
        text.FontSize = MathF.Round(buttonSize * 0.3f);
        text.Align = TextAlign.Centre;
        text.HeightAlign = TextHeightAlign.Middle;
        text.Color = Color.White.WithAlpha(0.7f);
    }
}
