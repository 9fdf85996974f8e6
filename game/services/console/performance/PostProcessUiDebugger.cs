/*
 * Wires a panel of buttons to the switches in GraphicsSettings and colours each by the state it
 * finds there. Created hides the opening button and disables the component; once it is enabled,
 * Started shows that button, joins the handlers and paints the first state. SetupButton serves the
 * plain on/off effects, ToggleRenderScale the resolution, and both end in Show. Every button and
 * label is optional, and a missing one is passed over.
 */
namespace Quarnby;

/// <summary>
/// Buttons that switch the picture's effects, to see what each does and costs. It sleeps until the console wakes it; only its
/// counter of frames runs.
/// </summary>
public sealed class PostProcessUiDebugger : Component
{
    private const float ReducedScale = 0.7f;

    private static readonly Color EffectOn = new(0, 1, 0),
        EffectOff = new(1, 0, 0),
        EffectMissing = new(0.5f, 0.5f, 0.5f),
        ScaleReduced = new(0, 1, 1);

    public Node? debugPanel;
    public Button? btnOpenPanel,
        btnClosePanel;
    public Button? btnBloom,
        btnVignette,
        btnTonemapping,
        btnWhiteBalance;
    public Button? btnRenderScale;
    public Label? fpsText;

    protected override void Created()
    {
        // The counter is a component of its own, so disabling this one below doesn't stop it.
        HudFpsCounter.Ensure(fpsText);
        debugPanel?.IsActive = false;
        btnOpenPanel?.Node.IsActive = false;
        IsEnabled = false;
    }

    protected override void Started()
    {
        btnOpenPanel?.Node.IsActive = true;
        Listen(btnOpenPanel?.Clicked, () => debugPanel?.IsActive = true);
        Listen(btnClosePanel?.Clicked, () => debugPanel?.IsActive = false);
        SetupButton(btnBloom, "Bloom", static () => GraphicsSettings.Bloom, static on => GraphicsSettings.Bloom = on);
        SetupButton(btnVignette, "Vignette", static () => GraphicsSettings.Vignette, static on => GraphicsSettings.Vignette = on);
        SetupButton(
            btnWhiteBalance,
            "White Bal.",
            static () => GraphicsSettings.WhiteBalance,
            static on => GraphicsSettings.WhiteBalance = on
        );
        // The tone curve is part of every material, and has no switch.
        Show(btnTonemapping, "Tonemapping", EffectMissing);
        Listen(btnRenderScale?.Clicked, ToggleRenderScale);
        UpdateRenderScaleButtonColor();
    }

    /// <summary>
    /// The setting is read again after it is written, so the colour shows what GraphicsSettings
    /// holds and not what was asked for.
    /// </summary>
    private static void SetupButton(Button? button, string name, Func<bool> isOn, Action<bool> set)
    {
        UpdateButtonColor(button, isOn(), name);
        button?.Clicked.Join(() =>
        {
            set(!isOn());
            UpdateButtonColor(button, isOn(), name);
        });
    }

    private static void UpdateButtonColor(Button? button, bool isActive, string name) =>
        Show(button, name, isActive ? EffectOn : EffectOff);

    private void ToggleRenderScale()
    {
        // Compares with a limit between the two scales instead of testing for equality, so other
        // values work too: 1 and 0.85 go to 0.7, while 0.7 goes back to 1.
        GraphicsSettings.RenderScale = GraphicsSettings.RenderScale > 0.8f ? ReducedScale : 1;
        UpdateRenderScaleButtonColor();
    }

    private void UpdateRenderScaleButtonColor() =>
        Show(btnRenderScale, $"Scale: {GraphicsSettings.RenderScale:F1}", GraphicsSettings.RenderScale < 0.9f ? ScaleReduced : Color.White);

    private static void Show(Button? button, string text, Color color)
    {
        button?.BaseColor = color;
        // Started paints the buttons while the panel is still hidden, so the search has to include
        // inactive labels.
        button?.Node.GetInChildren<Label>(evenInactive: true)?.Text = text;
    }
}
