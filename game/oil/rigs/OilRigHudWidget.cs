namespace Quarnby;

/// <summary>How many rigs the player has, and may have.</summary>
public sealed class OilRigHudWidget : Component
{
    private const float SecondTryAfter = 0.5f,
        PulseScale = 1.15f,
        PulseSeconds = 0.35f;

    public Label? countText;
    public Image? rigIcon;
    public Color normalColor = Color.White,
        fullColor = new(1, 0.5f, 0.3f),
        warningColor = new(1, 0, 0);

    /// <summary>Swells for a moment when the number changes.</summary>
    public Rectangle? pulseTarget;
    public Button? infoButton;

    private int _lastCurrentCount = -1,
        _lastMaxCount = -1;

    protected override void Created()
    {
        infoButton ??= Get<Button>() ?? Add<Button>(static button => button.Tints = Tints.None);
        Listen(infoButton.Clicked, ShowHint);
    }

    protected override void Started()
    {
        if (!Connect())
            Run(ConnectLater());
    }

    public void Refresh()
    {
        if (OilRigLimitManager.Instance is { } limit)
            Show(limit.CurrentRigCount, limit.MaxRigCount);
    }

    private bool Connect()
    {
        if (OilRigLimitManager.Instance is not { } limit)
            return false;
        Listen(limit.OnRigCountChanged, Show);
        Refresh();
        return true;
    }

    private IEnumerator<Wait> ConnectLater()
    {
        yield return Wait.Seconds(SecondTryAfter);
        Connect();
    }

    private void Show(int count, int most)
    {
        countText.Live?.Text = $"{count}/{most}";
        countText
            .Live
            ?.Color =
                count >= most ? fullColor
                : count == most - 1 ? warningColor
                : normalColor;
        rigIcon.Live?.Color = count < most ? normalColor : fullColor;
        if (_lastCurrentCount != -1 && count != _lastCurrentCount)
            Pulse();
        (_lastCurrentCount, _lastMaxCount) = (count, most);
    }

    private void Pulse()
    {
        if (pulseTarget.Live is { } target)
            Tween.Start(target, "pulse", PulseScale, 1, PulseSeconds, scale => target.Scale = new(scale));
    }

    private void ShowHint()
    {
        var limit = OilRigLimitManager.Instance;
        var (count, most) = (limit?.CurrentRigCount ?? Math.Max(0, _lastCurrentCount), limit?.MaxRigCount ?? Math.Max(0, _lastMaxCount));
        if (HudHintToastUI.Instance is { } toast)
            toast.Show(Loc.GetOr("hud_hint_rigs", "Это индикатор количества ваших вышек: {0} из {1}", count, most));
        else
            Log.Info("[OilRigHudWidget] HudHintToastUI не найден — подсказка не показана.", this);
    }
}
