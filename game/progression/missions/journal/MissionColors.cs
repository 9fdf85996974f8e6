namespace Quarnby;

/// <summary>The journal's own colours.</summary>
public static class MissionColors
{
    public const float ClaimedAlpha = 0.45f;

    public static readonly Color Card = Theme.Card;
    public static readonly Color CardSelected = new(0.16f, 0.5f, 0.46f, 0.35f);
    public static readonly Color ActionDisabled = new(0.3f, 0.33f, 0.38f, 0.9f);
    public static readonly Color ChipTracked = new(0.62f, 0.46f, 0.12f, 0.95f);
    public static readonly Color ChipMuted = new(1, 1, 1, 0.14f);
    public static readonly Color ObjectiveDone = new(0.55f, 0.85f, 0.6f);
    public static readonly Color ObjectiveTodo = new(1, 1, 1, 0.5f);
    public static readonly Color TabLabel = new(1, 1, 1, 0.7f);

    /// <summary>Behind a mission's picture.</summary>
    public static Color Of(MissionCategory category) =>
        category switch
        {
            MissionCategory.Level => new(0.36f, 0.30f, 0.55f),
            MissionCategory.Capital => new(0.55f, 0.45f, 0.18f),
            MissionCategory.Company => new(0.20f, 0.40f, 0.55f),
            MissionCategory.Garage => new(0.30f, 0.30f, 0.36f),
            MissionCategory.Contracts => new(0.50f, 0.28f, 0.22f),
            MissionCategory.City => new(0.22f, 0.45f, 0.35f),
            MissionCategory.Research => new(0.25f, 0.35f, 0.60f),
            MissionCategory.Crafting => new(0.45f, 0.33f, 0.20f),
            _ => new(0.25f, 0.28f, 0.32f),
        };
}
