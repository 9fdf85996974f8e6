/*
 * Describes a buff and passes its use to ItemBuffManager, which decides whether it is granted.
 * CanApply asks beforehand and Apply makes the attempt; both go through ManagerOr, so a missing
 * manager refuses the use. The reason for a refusal stays in _lastDeclineMessage until the next
 * call. The summary methods build the bonus text for display, which ItemData.EffectLine uses.
 */
using System.Text;

namespace Quarnby;

/// <summary>Bonuses for some time, which <see cref="ItemBuffManager"/> keeps. Uses with the same id prolong one buff.</summary>
public sealed class ItemUseEffect_TimedBuff : ItemUseEffect
{
    private const string Separator = " · ";

    public string buffId = "buff_new";
    public float durationSeconds = 180;

    /// <summary>The time of how many uses the buff can hold.</summary>
    public int maxStackCount = 3;
    public ItemBuffBonus[] bonuses = [];
    public float moveSpeedPercent;
    public Sprite? hudIcon;
    public Color ringColor = new(0.98f, 0.8f, 0.22f);
    public string titleLocKey = "";
    public string fallbackTitle = "";

    /// <summary>
    /// Shared by the instances and cleared at each GetSummary, so summaries must be built one at a
    /// time, on one thread.
    /// </summary>
    private static readonly StringBuilder Sb = new(96);

    private string? _lastDeclineMessage;

    public string BuffId => buffId;
    public float DurationSeconds => MathF.Max(1, durationSeconds);
    public int MaxStackCount => Math.Max(1, maxStackCount);
    /// <summary>
    /// With the defaults this is 180 × 3 = 540 seconds. Both factors are at least 1, so a zero or
    /// negative setting can't bring it to zero.
    /// </summary>
    public float MaxSeconds => DurationSeconds * MaxStackCount;
    public float MoveSpeedPercent => moveSpeedPercent;
    public Color RingColor => ringColor;
    public int BonusCount => bonuses.Length;
    public override string? LastDeclineMessage => _lastDeclineMessage;

    public ItemBuffBonus GetBonus(int index) => bonuses[index];

    public override bool Apply(ItemData? item) =>
        ManagerOr("no buff was granted, and the item was not used up")?.TryApply(this, item, out _lastDeclineMessage) ?? false;

    public override bool CanApply(ItemData? item) =>
        ManagerOr("the item can't be used")?.CanApply(this, item, out _lastDeclineMessage) ?? false;

    /// <summary>
    /// Without a key the choice falls to the fallback title, then the item's name, then the buff
    /// id.
    /// </summary>
    public string GetTitle(ItemData? item) =>
        ItemData.Words(titleLocKey, fallbackTitle.Length > 0 ? fallbackTitle : item?.DisplayName ?? buffId);

    public Sprite? GetHudIcon(ItemData? item) => hudIcon ?? item?.icon;

    public string GetSummary()
    {
        Sb.Clear();
        foreach (var bonus in bonuses)
            if (bonus.percent != 0)
                AppendPart(CharacterBonusFormatter.GetBonusTypeName(bonus.type), bonus.percent);
        if (moveSpeedPercent != 0)
            AppendPart(Loc.GetOr("item_buff_move_speed", "Скорость бега"), moveSpeedPercent);
        return Sb.ToString();
    }

    public string GetSummaryWithDuration()
    {
        var (summary, duration) = (GetSummary(), ItemBuffManager.FormatDuration(DurationSeconds));
        return summary.Length == 0 ? duration : summary + Separator + duration;
    }

    private static void AppendPart(string label, float percent)
    {
        if (Sb.Length > 0)
            Sb.Append(Separator);
        Sb.Append(CharacterBonusFormatter.Line(label, percent));
    }

    /// <summary>
    /// Clears the old reason first, so without a manager the message is null rather than one from
    /// an earlier use.
    /// </summary>
    private ItemBuffManager? ManagerOr(string outcome)
    {
        _lastDeclineMessage = null;
        if (ItemBuffManager.Instance is null)
            Log.Warning($"[ItemBuff] The scene has no ItemBuffManager: {outcome}");
        return ItemBuffManager.Instance;
    }
}
