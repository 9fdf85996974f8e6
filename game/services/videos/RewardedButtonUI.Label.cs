using System.Text.RegularExpressions;

namespace Quarnby;

// What the button says.
public sealed partial class RewardedButtonUI
{
    public const string VipKeySuffix = "_vip";
    private const float SmallestFont = 11;

    /// <summary>None: the first one in the button.</summary>
    public Label? label;
    public string labelLocKey = "";
    public string labelFallback = "За рекламу";

    /// <summary>Adds how many videos are left today.</summary>
    public bool showRemaining = true;

    private string? _labelOverride,
        _vipLabelOverride;

    /// <summary>For an offer with numbers in it; none goes back to the key.</summary>
    public void SetLabelOverride(string? text, string? vipText = null)
    {
        if ((text, vipText) == (_labelOverride, _vipLabelOverride))
            return;
        (_labelOverride, _vipLabelOverride) = (text, vipText);
        Refresh();
    }

    /// <summary>The first of the kinds "x2", "×1,5" and "2×".</summary>
    public static string? ExtractMultiplier(string text) => MultiplierMark().Match(text) is { Success: true } mark ? mark.Value : null;

    private void ShowLabel(int left, int limit)
    {
        if ((label ??= Node.GetInChildren<Label>(evenInactive: true)) is not { } text)
            return;
        if (text.MinFontSize == 0)
        {
            text.MinFontSize = Math.Min(text.FontSize, SmallestFont);
            text.Wraps = true;
        }
        text.Text =
            HasHostStatus ? _hostStatus!
            : AdsManager.Instance?.LoadingPlacement == Placement ? AdsManager.LoadingButtonText()
            : showRemaining ? Loc.Line($"{ResolveBaseText()} ({left}/{limit})")
            : ResolveBaseText();
    }

    private string ResolveBaseText()
    {
        var usual = _labelOverride ?? (labelLocKey.Length == 0 ? labelFallback : Loc.GetOr(labelLocKey, labelFallback));
        if (!IsWithoutVideo)
            return usual;
        var vipKey = labelLocKey + VipKeySuffix;
        return _vipLabelOverride ?? (_labelOverride is null && Loc.Has(vipKey) ? Loc.Get(vipKey) : VipLabel(usual));
    }

    private static string VipLabel(string usual) =>
        ExtractMultiplier(ArabicTextShaper.Unshape(usual)) is { } mark
            ? Loc.GetOr("ad_btn_vip_mult", "Забрать {0} · VIP", mark)
            : Loc.GetOr("ad_btn_vip", "Забрать · VIP");

    [GeneratedRegex(@"(×|(?<![\p{L}\d])[xX])\d([\d.,]*\d)?|\d[\d.,]*×(?!\d)")]
    private static partial Regex MultiplierMark();
}
