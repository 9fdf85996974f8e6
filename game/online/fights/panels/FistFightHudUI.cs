using static Quarnby.FistFighter;

namespace Quarnby;

/// <summary>Bars, clock and buttons of a duel, and the banner with its result, which outlives them. Built at first use.</summary>
public sealed partial class FistFightHudUI : Manager<FistFightHudUI>
{
    public static readonly Color ButtonLight = new(0.85f, 0.35f, 0.2f, 0.9f),
        ButtonBlock = new(0.2f, 0.42f, 0.75f, 0.9f),
        ButtonDodge = new(0.25f, 0.6f, 0.45f, 0.9f);

    private const float ResultFontSize = 96,
        NoticeFontSize = 46;
    private const float BannerSeconds = 2.5f;
    private const float UnavailableAlpha = 0.4f;
    private const float ForfeitHoldSeconds = 1;

    private static readonly Color NoticeColor = Color.White,
        WinColor = new(0.98f, 0.82f, 0.25f, 1),
        LoseColor = new(0.95f, 0.35f, 0.3f, 1);

    public Node fightRoot = null!;
    public FighterPlateUI myBlock = null!;
    public FighterPlateUI oppBlock = null!;
    public Label timerText = null!;
    public Label centerText = null!;
    public Label resultText = null!;
    public FistFightHoldButton lightButton = null!;
    public FistFightHoldButton blockButton = null!;
    public FistFightHoldButton dodgeButton = null!;
    public Button? forfeitButton;

    /// <summary>Fills while the <see cref="HeldKey"/> of the forfeit button is held.</summary>
    public Image? forfeitRing;

    private Shown<int> _shownSeconds;
    private int _shownCountdown;
    private float _forfeitHeld;
    private Routine? _banner;

    public bool HasRequiredRefs => !Wiring.MissingIn(this).Any();

    private bool IsFightShown => fightRoot.IsActive;

    protected override void Created()
    {
        Wire(lightButton, static (fighter, isHeld) => When(isHeld, fighter.PressLight));
        Wire(dodgeButton, static (fighter, isHeld) => When(isHeld, fighter.PressDodge));
        Wire(blockButton, static (fighter, isHeld) => fighter.SetBlockHeld(isHeld));
        Listen(forfeitButton?.Clicked, static () => FistFightManager.Instance?.Forfeit());
        (fightRoot.IsActive, resultText.Node.IsActive) = (false, false);

        static void When(bool isHeld, Action act)
        {
            if (isHeld)
                act();
        }
    }

    protected override void Frame()
    {
        if (IsFightShown)
            Refresh();
    }

    protected override void Destroyed()
    {
        if (IsFightShown)
            FistFightHudMode.Exit();
    }

    public static void ShowFight() => Ensure()?.OpenFight();

    public static void HideFight() => Instance?.CloseFight();

    public static void ShowResult(string text, bool win) => Ensure()?.ShowBanner(text, ResultFontSize, win ? WinColor : LoseColor);

    public static void ShowNotice(string text) => Ensure()?.ShowBanner(text, NoticeFontSize, NoticeColor);

    public static void NotifyLocalHit(HitOutcome outcome) => Instance?.myBlock.Flinch(outcome);

    public static void NotifyOpponentHit(HitOutcome outcome) => Instance?.oppBlock.Flinch(outcome);

    private static void Wire(FistFightHoldButton button, Action<FistFighter, bool> act) =>
        button.OnHeldChanged.Join(isHeld =>
        {
            if (isHeld)
                button.Node.Rect.Punch(-0.12f, 0.18f, swings: 6, elasticity: 1);
            if (Local is { } fighter)
                act(fighter, isHeld);
        });

    private static AlphaGroup FadeOf(Component element) => element.Node.GetOrAdd<AlphaGroup>();

    private static void ShowAvailable(FistFightHoldButton button, bool isAvailable) =>
        FadeOf(button).Alpha = isAvailable ? 1 : UnavailableAlpha;

    private void OpenFight()
    {
        var fights = FistFightManager.Instance;
        Node.SiblingIndex = int.MaxValue;
        fightRoot.IsActive = true;
        (_shownSeconds, _shownCountdown, _forfeitHeld) = (default, -1, 0);
        centerText.Text = "";
        myBlock.Begin(Loc.GetOr("ff_hud_you", "ВЫ"), Rooms.LocalPlayer);
        oppBlock.Begin(fights?.OpponentNick ?? "", Rooms.GetPlayer(fights?.OpponentActor ?? 0));
        HideBanner();
        FistFightHudMode.Enter(this);
        Refresh();
    }

    private void CloseFight()
    {
        if (!IsFightShown)
            return;
        fightRoot.IsActive = false;
        FistFightHudMode.Exit();
    }

    private void Refresh()
    {
        if (Local is not { } fighter || FistFightManager.Instance is not { } fights)
            return;
        myBlock.Show(fighter.Hp, fighter.Stamina);
        oppBlock.Show(fights.OpponentHp, fights.OpponentStamina);
        var seconds = (int)MathF.Ceiling(MathF.Min(fights.FightTimeLeft, fights.Config.roundSeconds));
        if (_shownSeconds.Changes(seconds))
            timerText.Text = TimeText.Clock(seconds);
        ShowCountdown(fighter.IsCountdown ? (int)MathF.Ceiling(fighter.CountdownLeft) : 0);
        ShowAvailable(lightButton, fighter.CanAct);
        ShowAvailable(dodgeButton, fighter.CanDodge);
        ShowAvailable(blockButton, fighter is { InDuel: true, IsCountdown: false, IsStunned: false });
        ForfeitWhenHeld(fights);
    }

    private void ShowCountdown(int seconds)
    {
        if (seconds == _shownCountdown)
            return;
        if (seconds > 0)
            PunchCenter($"{seconds}");
        else if (_shownCountdown > 0)
        {
            PunchCenter(Loc.GetOr("ff_hud_fight", "БОЙ!"));
            FadeOf(centerText).FadeTo(0, 0.4f).After(0.5f);
            FistFightSounds.PlayBell();
        }
        _shownCountdown = seconds;
    }

    private void PunchCenter(string text)
    {
        Tween.StopAll(FadeOf(centerText));
        (centerText.Text, FadeOf(centerText).Alpha) = (text, 1);
        centerText.Rect.ScaleTo(1, 0.3f, from: 1.8f).With(Ease.OutBack);
    }

    private void ForfeitWhenHeld(FistFightManager fights)
    {
        _forfeitHeld = forfeitButton?.Get<HeldKey>() is { IsHeld: true } ? _forfeitHeld + Time.RealDelta : 0;
        forfeitRing?.FillAmount = _forfeitHeld / ForfeitHoldSeconds;
        if (_forfeitHeld >= ForfeitHoldSeconds)
            fights.Forfeit();
    }

    private void ShowBanner(string text, float size, Color color)
    {
        HideBanner();
        Node.SiblingIndex = int.MaxValue;
        (resultText.Text, resultText.FontSize, resultText.Color) = (text, size, color);
        resultText.Node.IsActive = true;
        _banner = Run(BannerSteps());
    }

    private IEnumerator<Wait> BannerSteps()
    {
        const float growSeconds = 0.35f;
        FadeOf(resultText).FadeTo(1, 0.25f, from: 0);
        resultText.Rect.ScaleTo(1, growSeconds, from: 1.4f).With(Ease.OutBack);
        yield return Wait.RealSeconds(growSeconds + BannerSeconds);
        FadeOf(resultText).FadeTo(0, 0.4f).Then(() => resultText.Node.IsActive = false);
    }

    private void HideBanner()
    {
        _banner?.Stop();
        Tween.StopAll(FadeOf(resultText));
        resultText.Node.IsActive = false;
    }
}
