/*
 * Keeps the timed buffs that items give and turns them into multipliers that other code reads
 * through GetMult and MoveSpeedMult. TryApply adds or prolongs a buff, and Frame counts all of
 * them down. Whenever the set changes, Recompute rebuilds the multipliers from the list, before
 * OnChanged is raised, so listeners read fresh values. The list is the source of truth; badges and
 * the save's section are copies of it.
 */
namespace Quarnby;

/// <summary>
/// The running buffs of items. Of each kind of bonus the strongest raise and the strongest cut count, so two drinks of one
/// kind don't add up. Time runs only while the game is played.
/// </summary>
public sealed partial class ItemBuffManager : Manager<ItemBuffManager>
{
    /// <summary>
    /// Bonus types index the arrays directly; a type outside 0 to 31 is ignored and reads as 1.
    /// </summary>
    private const int BusSize = 32;
    private const float MinBusMult = 0.1f,
        MaxBusMult = 5,
        MinMoveMult = 0.5f,
        MaxMoveMult = 2;

    private readonly List<ActiveBuff> _active = new(8);
    /// <summary>
    /// These hold zeros until the first Recompute. GetMult reads them only while a buff is listed,
    /// so whatever adds to _active must recompute afterwards.
    /// </summary>
    private readonly float[] _busMult = new float[BusSize],
        _busUp = new float[BusSize],
        _busDown = new float[BusSize];
    private float _moveSpeedMult = 1;
    private double _hudRetryAt;

    /// <summary>A buff began, was prolonged or ended.</summary>
    public Signal OnChanged { get; } = new();
    public Signal<ItemUseEffect_TimedBuff, ItemData?> OnBuffApplied { get; } = new();

    public static float MoveSpeedMult => Instance?._moveSpeedMult ?? 1;
    public int ActiveCount => _active.Count;

    private sealed class ActiveBuff
    {
        public readonly string BuffId,
            HudId;
        /// <summary>
        /// Handed to the HUD, which can thus read the live time without a new call each frame.
        /// </summary>
        public readonly Func<float> RemainingGetter;
        /// <summary>
        /// Can change while the buff runs, since another item may bring an effect with the same
        /// BuffId.
        /// </summary>
        public ItemUseEffect_TimedBuff Effect;
        public ItemData? Item;
        public float SecondsLeft;

        /// <summary>Where the badge's ring is full.</summary>
        public float TotalSeconds;

        public ActiveBuff(ItemUseEffect_TimedBuff effect)
        {
            (Effect, BuffId, HudId) = (effect, effect.BuffId, "item_" + effect.BuffId);
            RemainingGetter = () => MathF.Max(0, SecondsLeft);
        }

        public string ItemId => Item?.itemId ?? "";
        public string Title => Effect.GetTitle(Item);
    }

    /// <summary>
    /// Badges receive finished strings, so a new language means showing them again.
    /// </summary>
    protected override void Activated() => WhileActive.Listen(LocalizationManager.OnLanguageChanged, ShowBadges);

    protected override void Frame()
    {
        if (_active.Count == 0 || GameTimeManager.Instance is { IsPaused: true })
            return;
        // The save and the multipliers are touched only when a buff ends, not on each frame.
        if (!CountDown())
        {
            KeepBadges();
            return;
        }
        Recompute();
        WriteToCurrentSave();
        PlayerInventory.SaveSoon();
        OnChanged.Raise();
    }

    /// <summary>
    /// The cast turns a negative type into a huge number, so one comparison covers both bounds.
    /// </summary>
    public static float GetMult(CharacterBonusType type) =>
        Instance is { ActiveCount: > 0 } buffs && (uint)type < BusSize ? buffs._busMult[(int)type] : 1;

    /// <summary>
    /// Rounds up: 61 seconds read as 2 minutes, 59.2 as 60 seconds, and zero still reads as 1.
    /// </summary>
    public static string FormatDuration(float seconds) =>
        seconds >= 60
            ? Loc.GetOr("item_buff_min_fmt", "{0} мин", (int)MathF.Ceiling(seconds / 60))
            : Loc.GetOr("item_buff_sec_fmt", "{0} с", Math.Max(1, (int)MathF.Ceiling(seconds)));

    public bool IsActive(string buffId) => Find(buffId) is not null;

    public float GetSecondsLeft(string buffId) => Find(buffId)?.RemainingGetter() ?? 0;

    /// <summary>Refuses a use of which more than half would be wasted.</summary>
    public bool CanApply(ItemUseEffect_TimedBuff effect, ItemData? item, out string? declineMessage)
    {
        declineMessage = null;
        if (effect.BuffId.Length == 0)
        {
            Log.Warning("[ItemBuff] У эффекта пустой buffId — буст не выдан", this);
            return false;
        }
        // With a duration of 300 and a limit of 600, a buff with 450 seconds left gains exactly
        // half and is allowed; at 451 it is refused.
        if (Find(effect.BuffId) is not { } running || effect.MaxSeconds - running.SecondsLeft >= effect.DurationSeconds / 2)
            return true;
        var left = FormatDuration(running.SecondsLeft);
        declineMessage = Loc.GetOr("item_buff_maxed_fmt", "«{0}» уже на максимуме — осталось {1}", effect.GetTitle(item), left);
        return false;
    }

    public bool TryApply(ItemUseEffect_TimedBuff effect, ItemData? item, out string? declineMessage)
    {
        if (!CanApply(effect, item, out declineMessage))
            return false;
        // A new buff starts at zero seconds, so the sum below serves both a first use and a
        // prolonging.
        if (Find(effect.BuffId) is not { } buff)
            _active.Add(buff = new(effect));
        (buff.Effect, buff.Item) = (effect, item);
        // Both are set to the new time, which makes the badge's ring full again.
        buff.TotalSeconds = buff.SecondsLeft = MathF.Min(buff.SecondsLeft + effect.DurationSeconds, effect.MaxSeconds);
        Recompute();
        ShowBadge(buff);
        WriteToCurrentSave();
        HudHintToastUI.Instance?.Show(GainText(buff));
        Report("item_buff_gain", buff);
        OnBuffApplied.Raise(effect, item);
        OnChanged.Raise();
        return true;
    }

    /// <summary>
    /// Ends everything quietly: no toast and no "item_buff_end" report, unlike a buff that runs
    /// out.
    /// </summary>
    public void ClearAll()
    {
        if (_active.Count == 0)
            return;
        Forget();
        Recompute();
        WriteToCurrentSave();
        OnChanged.Raise();
    }

    private ActiveBuff? Find(string buffId) => _active.Find(buff => buff.BuffId == buffId);

    /// <summary>True when a buff has ended.</summary>
    private bool CountDown()
    {
        var before = _active.Count;
        // Backwards, because RemoveAt shifts the entries after it.
        for (var i = before - 1; i >= 0; i--)
        {
            var buff = _active[i];
            buff.SecondsLeft = MathF.Max(0, buff.SecondsLeft - Time.Delta);
            if (buff.SecondsLeft > 0)
                continue;
            _active.RemoveAt(i);
            ActiveBuffsHudUI.Instance?.HideBuff(buff.HudId);
            HudHintToastUI.Instance?.ShowNext(Loc.GetOr("item_buff_ended_fmt", "Эффект «{0}» закончился", buff.Title));
            Report("item_buff_end", buff);
        }
        return _active.Count < before;
    }

    private void Recompute()
    {
        // One is the neutral factor, so a type that no buff touches stays unchanged.
        Array.Fill(_busUp, 1);
        Array.Fill(_busDown, 1);
        var (moveUp, moveDown) = (1f, 1f);
        foreach (var buff in _active)
        {
            foreach (var (type, percent) in buff.Effect.bonuses)
                if ((uint)type < BusSize)
                    KeepStrongest(percent, ref _busUp[(int)type], ref _busDown[(int)type]);
            KeepStrongest(buff.Effect.MoveSpeedPercent, ref moveUp, ref moveDown);
        }
        // Raises of 20 and 50 percent with a cut of 30 give 1.5 * 0.7 = 1.05. The clamp holds the
        // result between 0.1 and 5.
        for (var i = 0; i < BusSize; i++)
            _busMult[i] = Math.Clamp(_busUp[i] * _busDown[i], MinBusMult, MaxBusMult);
        _moveSpeedMult = Math.Clamp(moveUp * moveDown, MinMoveMult, MaxMoveMult);

        static void KeepStrongest(float percent, ref float up, ref float down)
        {
            // 20 gives 1.2, which lifts only up, and -30 gives 0.7, which lowers only down, as
            // both start at 1.
            var factor = 1 + (percent / 100);
            (up, down) = (MathF.Max(up, factor), MathF.Min(down, factor));
        }
    }

    private void Forget()
    {
        // Needs the entries for their HudId, so it comes before Clear. The multipliers stay stale
        // until the caller recomputes.
        foreach (var buff in _active)
            ActiveBuffsHudUI.Instance?.HideBuff(buff.HudId);
        _active.Clear();
    }

    /// <summary>The HUD may have come later than the buffs.</summary>
    private void KeepBadges()
    {
        // Looks at most once a second, by real time.
        if (Time.RealNow < _hudRetryAt)
            return;
        _hudRetryAt = Time.RealNow + 1;
        foreach (var buff in _active)
            if (ActiveBuffsHudUI.Instance?.IsShown(buff.HudId) == false)
                ShowBadge(buff);
    }

    private void ShowBadges() => _active.ForEach(ShowBadge);

    private static void ShowBadge(ActiveBuff buff) =>
        ActiveBuffsHudUI.Instance?.ShowTimedBuff(
            buff.HudId,
            buff.Effect.GetHudIcon(buff.Item),
            buff.Effect.RingColor,
            buff.RemainingGetter,
            MathF.Max(1, buff.TotalSeconds),
            buff.Title,
            buff.Effect.GetSummary()
        );

    private static string GainText(ActiveBuff buff) =>
        buff.Effect.GetSummary() is { Length: > 0 } summary
            ? Loc.GetOr("item_buff_gain_fmt", "{0}: {1} · {2}", buff.Title, summary, FormatDuration(buff.SecondsLeft))
            : Loc.GetOr("item_buff_gain_plain_fmt", "{0} · {1}", buff.Title, FormatDuration(buff.SecondsLeft));

    /// <summary>
    /// For a buff that ran out the seconds are 0, as CountDown has already clamped them.
    /// </summary>
    private static void Report(string name, ActiveBuff buff) =>
        AnalyticsManager.Track(
            name,
            AnalyticsParam.Of("buff", buff.BuffId),
            AnalyticsParam.Of("seconds", (int)MathF.Round(buff.SecondsLeft))
        );
}
