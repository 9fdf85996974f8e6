namespace Quarnby;

// When the cap falls below what is spent, nothing is taken away: skills work in part, and only so many milestones.
public sealed partial class TalentManager
{
    public const string PrefMaxBaseCap = "talent.maxBaseCapSeen";

    public enum ScaleReason
    {
        None = 0,

        /// <summary>The points above the base cap were spent as a VIP.</summary>
        VipInactive = 1,

        /// <summary>The higher cap of VIPs is switched off remotely.</summary>
        VipCapOff = 2,
        CapLowered = 3,
    }

    private readonly HashSet<string> _msSuppressed = [];
    private int _capUsed = -1;
    private int _effNum = 1;
    private int _effDen = 1;
    private ScaleReason _scaleReason;
    private int _maxBaseCapSeen;

    public int TotalCap => VipPerks.TalentTotalCap;
    public int BaseCap => VipPerks.BaseTalentCap;
    public int VipCap => Math.Max(BaseCap, Balance.vipTalentTotalCap);
    public bool IsVipCapActive => TotalCap > BaseCap;
    public bool IsEffectScaled => _effNum < _effDen;
    public float EffectScale => (float)_effNum / _effDen;
    public int EffectPercent => (int)(_effNum * 100L / _effDen);
    public ScaleReason ScaleReasonNow => _scaleReason;

    private static bool IsVipCapOn => LiveOps.IsOn(VipPerks.KeyTalentCap, true);

    /// <summary>Only the cap keeps points from being spent, and VIP would raise it.</summary>
    public bool ShouldOfferVipCap() =>
        !VipPerks.Active
        && !IsEffectScaled
        && IsVipCapOn
        && VipManager.CanPurchase
        && TotalCap < VipCap
        && GetTotalSpent() >= TotalCap
        && TotalUnspent() > 0;

    public bool IsMilestoneSuppressed(TalentMilestone? milestone) => milestone is not null && _msSuppressed.Contains(milestone.id);

    /// <summary>How many milestones of its threshold can be in force.</summary>
    public int MilestoneSlots(TalentMilestone? milestone) =>
        milestone is not { threshold: > 0 } ? 0
        : _capUsed < 1 ? TotalCap / milestone.threshold
        : _capUsed / milestone.threshold;

    // Tells a lapsed VIP from a cap that an update lowered.
    private void NoteHighestBaseCap()
    {
        _maxBaseCapSeen = Prefs.GetInt(PrefMaxBaseCap, 0);
        if (BaseCap <= _maxBaseCapSeen)
            return;
        _maxBaseCapSeen = BaseCap;
        Prefs.Keep(PrefMaxBaseCap, BaseCap);
    }

    private void OnLiveOpsChanged()
    {
        if (TotalCap != _capUsed || (IsEffectScaled && ClassifyScale() != _scaleReason))
            Refresh();
    }

    private void UpdateScale()
    {
        var spent = GetTotalSpent();
        _capUsed = TotalCap;
        (_effNum, _effDen) = _capUsed > 0 && _capUsed < spent ? (_capUsed, spent) : (1, 1);
        _scaleReason = IsEffectScaled ? ClassifyScale() : ScaleReason.None;
    }

    private ScaleReason ClassifyScale()
    {
        if (!VipPerks.Active && GetTotalSpent() <= _maxBaseCapSeen)
            return ScaleReason.CapLowered;
        if (!IsVipCapOn)
            return ScaleReason.VipCapOff;
        return VipPerks.Active || VipCap <= _capUsed ? ScaleReason.CapLowered : ScaleReason.VipInactive;
    }

    private void UpdateSuppression()
    {
        _msSuppressed.Clear();
        if (!IsEffectScaled)
            return;
        foreach (var milestone in TalentCatalog.Milestones)
            if (IsMilestoneReached(milestone) && SlotsTakenBefore(milestone) >= MilestoneSlots(milestone))
                _msSuppressed.Add(milestone.id);
    }

    /// <summary>A chosen milestone yields to those with more points; one not yet chosen, to all that are.</summary>
    private int SlotsTakenBefore(TalentMilestone milestone)
    {
        var rivals = TalentCatalog.Milestones.Where(m =>
            m.threshold == milestone.threshold && m.profession != milestone.profession && IsMilestoneReached(m) && IsChosen(m)
        );
        return IsChosen(milestone) ? rivals.Count(m => RanksAhead(m.profession, milestone.profession)) : rivals.Count();

        bool IsChosen(TalentMilestone m) => GetMilestoneChoice(m.id) >= 0;

        bool RanksAhead(ProfessionType a, ProfessionType b) => GetSpent(a) > GetSpent(b) || (GetSpent(a) == GetSpent(b) && a < b);
    }
}
