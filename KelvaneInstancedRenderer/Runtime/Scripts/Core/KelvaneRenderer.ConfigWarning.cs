/*
 * Shows a red message on a dark box when the renderer's config is missing.
 * ShowConfigMissingWarning makes a node in the kept scene and adds the component, whose Created
 * builds the canvas, box and label.
 */
namespace Quarnby;

public sealed partial class KelvaneRenderer
{
    private static bool _configWarningShown;

    /// <summary>Once a run. Without it a world that lacks its trees and houses would look as if it were meant so.</summary>
    public static void ShowConfigMissingWarning()
    {
        if (_configWarningShown)
            return;
        // Set before the node is built, so a failure there is not repeated with each call.
        _configWarningShown = true;
        new Node("Kelvane Config Missing Warning", Scenes.Kept).Add<ConfigMissingWarningGUI>();
    }

    public sealed class ConfigMissingWarningGUI : Component
    {
        protected override void Created()
        {
            // The highest order a short can hold, to lie above other canvases.
            Add<Canvas>(static canvas => canvas.Order = short.MaxValue);
            var box = new Node("Box", Node);
            box.Rect.Size(600, 40).At(Anchor.TopLeft, 10, 10);
            box.Add<Image>().Color = Color.Black.WithAlpha(0.6f);

            var label = new Node("Text", box).Add<Label>().Fill();
            label.Text = "KelvaneInstancedRendererConfig is null";
            label.FontSize = 24;
            label.Align = TextAlign.Centre;
            label.HeightAlign = TextHeightAlign.Middle;
            label.Color = new(1, 0, 0);
        }
    }
}
