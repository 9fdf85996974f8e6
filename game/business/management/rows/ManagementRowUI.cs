namespace Quarnby;

/// <summary>What the rows of rigs and vehicles share: their pace, their meters and the look of their buttons.</summary>
public abstract class ManagementRowUI : Widget
{
    protected enum Look
    {
        Idle,

        /// <summary>It costs something, and the player can pay.</summary>
        Primary,

        /// <summary>It is free, and can be done.</summary>
        Go,
    }

    protected const float LowFuel = 0.2f;
    private const float RefreshInterval = 0.2f;

    /// <summary>A card with meters and buttons of two lines. Otherwise the row is compact, and says all in plain texts.</summary>
    public bool v4Layout;
    public Label fuelText = null!,
        conditionText = null!,
        repairCostText = null!;
    public Button repairButton = null!;
    public Image? fuelFill,
        conditionFill;
    public Slider? fuelSlider;
    public Color fuelColor = new(0.27f, 0.46f, 0.66f),
        primaryButtonColor = new(0.96f, 0.77f, 0.33f),
        goButtonColor = new(0.42f, 0.6f, 0.31f),
        idleButtonColor = new(0.84f, 0.83f, 0.8f),
        darkLabelColor = new(0.12f, 0.15f, 0.2f),
        lightLabelColor = Color.White;

    private RefreshTimer _refreshTimer;

    protected bool CanRemoteControl { get; set; }
    protected static string NeedsLandman => Loc.GetOr("mgmt_need_landman_short", "Нужен лендмен");

    protected override void Frame()
    {
        if (_refreshTimer.IsDue(RefreshInterval))
            Refresh();
    }

    public abstract void Refresh();

    protected static void SetMeter(Image? fill, float share, Color color)
    {
        if (fill is not null)
            (fill.FillAmount, fill.Color) = (Maths.Clamp01(share), color);
    }

    protected static float ShareOf(int count, int capacity) => capacity < 1 ? 0 : (float)count / capacity;

    protected static int Percent(float share) => Maths.Round(share * 100);

    protected static void Punch(Label text) => text.Rect.Punch(0.15f, 0.3f);

    /// <summary>An action's colour shows only where the row can act.</summary>
    protected Look Remotely(Look look) => CanRemoteControl ? look : Look.Idle;

    protected Look ForPrice(int cost) => ManagementFeedback.Money >= cost ? Remotely(Look.Primary) : Look.Idle;

    protected void SetButtonLook(Button button, Label label, Look look, string title, string? sub = null)
    {
        button.BaseColor = look switch
        {
            Look.Primary => primaryButtonColor,
            Look.Go => goButtonColor,
            _ => idleButtonColor,
        };
        // Tags would be torn apart where the text runs from right to left.
        var text =
            string.IsNullOrEmpty(sub) ? title
            : LocalizationManager.Instance is { CurrentIsRtl: true } ? Loc.Line($"{title}\n{sub}")
            : $"{title}\n<size=78%>{sub}</size>";
        label.Show(text, look == Look.Go ? lightLabelColor : darkLabelColor);
    }
}
