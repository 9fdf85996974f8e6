/*
 * Plays the presentation of an opening whose result is already fixed. BeginFlow sorts the result:
 * none is refused, fewer than two drops go to the single spin, and larger results go to the multi
 * screen. The single spin prepares the reel, then runs one routine that waits for the reel,
 * flashes the screen in the rarity's colour and shows the reveal card. _flow holds that routine,
 * and StopFlow must end it before another begins or the window closes, or a late step could still
 * switch the screen.
 */
namespace Quarnby;

// The show of one drop: the reel, a flash, and the card that reveals it.
public sealed partial class LootPanelUI
{
    private const float FlashAlpha = 0.85f,
        GlowAlpha = 0.35f;

    public Node spinScreen = null!;
    public LootReelUI reel = null!;
    public Label spinCaptionText = null!;
    public Button skipButton = null!;
    public Node skipHint = null!;
    public Image flashOverlay = null!;
    public float flashDuration = 0.3f;
    public int noSkipFirstOpens = 3;
    public float skipAvailableAfter = 1;

    public Node revealScreen = null!;
    public Image revealGlow = null!;
    public Image revealCard = null!;
    public Image revealIcon = null!;
    public Label revealRarityText = null!;
    public Label revealPctText = null!;
    public Label revealNameText = null!;
    public Label revealSubText = null!;
    public Label revealCollectionText = null!;
    public Button revealOpenButton = null!;
    public Label revealOpenButtonText = null!;
    public Button revealOpenTenButton = null!;
    public Label revealOpenTenButtonText = null!;
    public Button revealDoneButton = null!;

    private Routine? _flow;
    private LootOpenResult? _lastResult;
    private bool _skipAllowed;
    private double _skipReadyAt;

    /// <summary>
    /// The conditions hold together: the spin screen is up, the player has opened enough, and the
    /// delay has passed. The delay is measured on the real clock, so the value can turn true
    /// without an event and Frame asks for it again and again.
    /// </summary>
    private bool CanSkip => Screen == PanelScreen.Spin && _skipAllowed && Time.RealNow >= _skipReadyAt;

    private void PrepareSpin()
    {
        Listen(skipButton.Clicked, OnSkipPressed);
        Listen(revealOpenButton.Clicked, () => OnOpenPressed(1));
        Listen(revealOpenTenButton.Clicked, () => OnOpenPressed(Ten));
        Listen(revealDoneButton.Clicked, OnBackPressed);
    }

    /// <param name="result">None for an opening that was refused.</param>
    private void BeginFlow(LootOpenResult? result)
    {
        _lastResult = result;
        // A null result is reported and starts no flow, so the current screen stays.
        if (result is null)
            Refuse(OpenFailed);
        else if (result.drops.Count < 2)
            BeginSpin(result);
        else
            BeginMulti(result);
    }

    private void StopFlow()
    {
        // The routine is stopped first, because it drives both the reel and the overlay and could
        // change them again. The overlay is hidden by hand, since a flash cut short doesn't reach
        // its own last line.
        _flow?.Stop();
        _flow = null;
        reel.StopImmediately();
        flashOverlay.Node.IsActive = false;
    }

    /// <summary>While the player looks at the main screen: all at once would halt the first spin.</summary>
    private void TakeReelPictures()
    {
        foreach (var item in _container.items)
            Pictures.TakeSoon(LootGrantService.ResolveIcon(item));
    }

    private void BeginSpin(LootOpenResult result)
    {
        StopFlow();
        ShowScreen(PanelScreen.Spin);
        // The reel gets the best drop as winner, the same one that the reveal card shows, so the
        // strip and the card agree.
        reel.Prepare(result.container, result.Best.item, result.BestRarity);
        // With noSkipFirstOpens at 3, a total of 3 still forbids skipping and a total of 4 allows
        // it.
        _skipAllowed = _loot.TotalOpened > noSkipFirstOpens;
        _skipReadyAt = Time.RealNow + skipAvailableAfter;
        skipHint.IsActive = false;
        spinCaptionText.Text = result.container.isFreeCrate
            ? Loc.GetOr("loot_spin_caption_crate", "Ящик вскрыт")
            : Loc.GetOr("loot_spin_caption", "Пломба сорвана");
        GameSfx.Play2D("ui_confirm", 0.9f);
        _flow = Run(SpinRoutine(result));
    }

    private IEnumerator<Wait> SpinRoutine(LootOpenResult result)
    {
        // The steps run strictly in turn. A skip only shortens the first wait, so the flash and
        // the reveal still follow.
        yield return Wait.For(reel.PlayRoutine(null));
        yield return Wait.For(FlashRoutine(result.BestRarity));
        ShowReveal(result, result.Best);
    }

    private void OnSkipPressed()
    {
        // The screen is still Spin during the flash, so CanSkip may be true there, but the reel
        // has stopped by then and ignores the request.
        if (CanSkip)
            reel.RequestSkip();
    }

    private IEnumerator<Wait> FlashRoutine(LootRarity rarity)
    {
        if (LootRarityUtil.IsPityTier(rarity))
            GameSfx.Play2D("daily_jackpot");
        else if (rarity == LootRarity.Epic)
            GameSfx.Play2D("reward_claim");
        else
            GameSfx.Play2D("ui_confirm", 0.8f);
        // Real time drives the fade. Opacity falls in a straight line from 0.85: halfway, at 0.15
        // of 0.3 seconds, it is 0.425. With a duration of zero the loop is passed over, which also
        // avoids the division.
        for (var time = 0f; time < flashDuration; time += Time.RealDelta)
        {
            flashOverlay.Node.IsActive = true;
            flashOverlay.Color = LootRarityUtil.GetColor(rarity).WithAlpha(FlashAlpha * (1 - (time / flashDuration)));
            yield return Wait.Frame;
        }
        flashOverlay.Node.IsActive = false;
    }

    private void ShowReveal(LootOpenResult result, LootDrop drop)
    {
        ShowScreen(PanelScreen.Reveal);
        var color = LootRarityUtil.GetColor(drop.rarity);
        revealGlow.Color = color.WithAlpha(GlowAlpha);
        (revealCard.BorderColor, revealCard.LowerColor) = (color, Color.Lerp(revealCard.Color, color, GlowAlpha));
        revealIcon.ShowOrHide(LootGrantService.ResolveIcon(drop.item));
        WriteInColorOf(drop.rarity, revealRarityText, LootRarityUtil.GetName(drop.rarity));
        // The chance is that of the whole rarity in this container, not of the single item.
        revealPctText.Text = Loc.GetOr("loot_reveal_pct", "шанс {0:0.#}%", _loot.GetOddsPercent(result.container, drop.rarity));
        revealNameText.Text = LootGrantService.ResolveName(drop.item);
        // KindName returns an empty string for a missing item or a kind it doesn't list. The
        // status then stands alone, without a leading separator.
        revealSubText.Text = KindName(drop.item?.kind) is { Length: > 0 } kind ? $"{kind} · {StatusOf(drop)}" : StatusOf(drop);
        revealCollectionText.Text = CollectionLine(result.container);
        RefreshRevealButtons();
        revealCard.Rect.ScaleTo(1, 0.35f, from: 0.6f).With(Ease.OutBack);
        // The target is relative to the present angle, so each reveal turns the glow a further 60
        // degrees from where it stands.
        revealGlow.Rect.TurnTo(revealGlow.Rect.Angle - 60, 3);
    }

    private void RefreshRevealButtons() =>
        RefreshOpenButtons(revealOpenButton, revealOpenButtonText, revealOpenTenButton, revealOpenTenButtonText);

    /// <summary>
    /// The order of cases matters: a duplicate shows its scrap even if granted is set as well. A
    /// drop that is neither falls through to plain scrap.
    /// </summary>
    private static string StatusOf(LootDrop drop) =>
        drop switch
        {
            { isDuplicate: true } => Loc.GetOr("loot_reveal_dup", "Дубль: +{0} скрап", drop.scrapGained),
            { granted: true } => Loc.GetOr("loot_reveal_new", "Новое"),
            _ => Loc.GetOr("loot_reveal_scrap", "+{0} скрап", drop.scrapGained),
        };
}
