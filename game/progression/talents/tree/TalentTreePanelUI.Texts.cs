namespace Quarnby;

// The words on points, cap and VIP that all talent windows use.
public sealed partial class TalentTreePanelUI
{
    public const string VipSourceScale = "talent_scale";
    public const string VipSourceCap = "talent_cap";

    /// <summary>Why the talents work only in part; none while they work in full.</summary>
    public static string? ScaleLineText(TalentManager talents) =>
        talents.ScaleReasonNow switch
        {
            TalentManager.ScaleReason.VipInactive => Loc.GetOr(
                "talent_vip_scale_warn",
                "VIP неактивен: таланты работают на {0}%",
                talents.EffectPercent
            ),
            TalentManager.ScaleReason.VipCapOff => Loc.GetOr(
                "talent_vip_cap_off",
                "Лимит VIP временно выключен: таланты работают на {0}%",
                talents.EffectPercent
            ),
            TalentManager.ScaleReason.CapLowered => Loc.GetOr(
                "talent_cap_lowered",
                "Лимит очков снижен: таланты работают на {0}%",
                talents.EffectPercent
            ),
            _ => null,
        };

    public static string MilestoneOffText(TalentManager talents, TalentMilestone milestone)
    {
        var (slots, threshold) = (talents.MilestoneSlots(milestone), milestone.threshold);
        return talents.ScaleReasonNow == TalentManager.ScaleReason.VipInactive
            ? Loc.GetOr("talent_ms_off", "Веха выключена: без VIP вех на {1} очках — не больше {0}", slots, threshold)
            : Loc.GetOr("talent_ms_off_cap", "Веха выключена: в нынешнем лимите вех на {1} очках — не больше {0}", slots, threshold);
    }

    public static string HelpText(TalentManager talents) =>
        Loc.GetOr(
            "talent_hint",
            "Очко за уровень профессии. Всего можно вложить {0} из {1}. Веха — один навык из двух, связка включается при {2} очках в обеих профессиях.",
            talents.TotalCap,
            TalentManager.ProfessionCount * TalentCatalog.TreeCap(ProfessionType.Oil),
            TalentManager.HybridThreshold
        );

    public static string PointsLine(TalentManager talents, int spent) =>
        talents.IsVipCapActive
            ? Loc.GetOr("talent_points_vip_fmt", "Вложено {0} из {1} · VIP", spent, talents.TotalCap)
            : Loc.GetOr("talent_points_fmt", "Вложено {0} из {1}", spent, talents.TotalCap);

    public static bool ShowsRenewVip(TalentManager talents) =>
        talents.ScaleReasonNow == TalentManager.ScaleReason.VipInactive && VipManager.CanPurchase;

    /// <param name="panelSource">What the VIP window is told when the line is pressed; none when it leads nowhere.</param>
    public static string? VipLineText(TalentManager talents, out string? panelSource)
    {
        if (talents.IsEffectScaled)
        {
            panelSource = ShowsRenewVip(talents) ? VipSourceScale : null;
            return ScaleLineText(talents);
        }
        panelSource = talents.ShouldOfferVipCap() ? VipSourceCap : null;
        return panelSource is null ? null : Loc.GetOr("talent_vip_cap_hint", "VIP: лимит {0}", talents.VipCap);
    }
}
