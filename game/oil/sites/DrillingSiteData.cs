namespace Quarnby;

/// <summary>A kind of drilling site: what its steps cost and how rich its ground can be. Sites of a kind share it.</summary>
public sealed class DrillingSiteData
{
    private const float AverageFrom = 0.34f,
        RichFrom = 0.67f,
        NoiseShare = 0.05f;

    public string siteTypeId = "standard";

    /// <summary>A key of the language tables, or the name itself.</summary>
    public string displayName = "rig_site_standard";

    public float oilPerMinuteMin = 40,
        oilPerMinuteMax = 60;
    public WearRisk wearRisk = WearRisk.Medium;

    public int scoutCost = 250,
        landCost = 8900,
        buildCost = 25000;

    /// <summary>Seconds.</summary>
    public float scoutDuration = 10,
        buildDuration = 120;

    /// <summary>What the finished rig adds to the worth of the company.</summary>
    public long assetValue = 60000;
    public Node? oilRigPrefab;

    /// <summary>Speed of a rig on the poorest and on the richest ground.</summary>
    public float depositMultiplierMin = 0.8f,
        depositMultiplierMax = 1.4f;

    /// <summary>The player looks for the oil with the scanner, instead of waiting for a survey.</summary>
    public bool useActiveScan = true;

    /// <summary>Metres within which a pocket gives a signal.</summary>
    public float scanPeakRadius = 3;

    public string LocalizedName => Loc.Has(displayName) ? Loc.Get(displayName) : displayName;

    public float GenerateOilPotential() => Chance.Range(oilPerMinuteMin, oilPerMinuteMax);

    /// <param name="richness">Of the pocket that was found, 0 to 1.</param>
    public float GenerateOilPotential(float richness)
    {
        var span = oilPerMinuteMax - oilPerMinuteMin;
        var found = oilPerMinuteMin + ((Maths.Clamp01(richness) + Chance.Range(-NoiseShare, NoiseShare)) * span);
        return MathF.Min(MathF.Max(found, oilPerMinuteMin), oilPerMinuteMax);
    }

    /// <summary>Where a potential lies between the poorest and the richest of this kind.</summary>
    public float GetPotentialNormalized(float potential) =>
        oilPerMinuteMin >= oilPerMinuteMax ? 0.5f : Maths.InverseLerp(oilPerMinuteMin, oilPerMinuteMax, potential);

    public DepositGrade GetGrade(float potential) =>
        GetPotentialNormalized(potential) switch
        {
            < AverageFrom => DepositGrade.Poor,
            < RichFrom => DepositGrade.Average,
            _ => DepositGrade.Rich,
        };

    public float GetDepositMultiplier(float potential) =>
        Maths.Lerp(depositMultiplierMin, depositMultiplierMax, GetPotentialNormalized(potential));

    public static string GetGradeText(DepositGrade grade) =>
        grade switch
        {
            DepositGrade.Poor => Loc.Get("rig_purchase_grade_poor"),
            DepositGrade.Average => Loc.Get("rig_purchase_grade_average"),
            DepositGrade.Rich => Loc.Get("rig_purchase_grade_rich"),
            _ => "",
        };

    public string GetWearRiskText() =>
        Loc.Get(
            wearRisk switch
            {
                WearRisk.Low => "rig_purchase_risk_low",
                WearRisk.Medium => "rig_purchase_risk_medium",
                WearRisk.High => "rig_purchase_risk_high",
                _ => "rig_purchase_risk_unknown",
            }
        );
}
