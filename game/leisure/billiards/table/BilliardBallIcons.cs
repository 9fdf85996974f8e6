namespace Quarnby;

/// <summary>A picture of each ball, for the players' plates.</summary>
/// <param name="draw">Asked when a ball is shown.</param>
public sealed class BilliardBallIcons(Func<int, Sprite?> draw)
{
    public const string DefaultResourcePath = "UI/Billiards/BilliardBallIcons";

    private static readonly Color[] BallColors =
    [
        new(0.96f, 0.96f, 0.94f),
        new(0.98f, 0.8f, 0.1f),
        new(0.1f, 0.3f, 0.85f),
        new(0.85f, 0.12f, 0.12f),
        new(0.45f, 0.18f, 0.65f),
        new(0.98f, 0.5f, 0.1f),
        new(0.1f, 0.55f, 0.25f),
        new(0.5f, 0.1f, 0.12f),
        new(0.08f, 0.08f, 0.08f),
    ];

    private static Lazy<BilliardBallIcons?> s_default = new(Load);

    public static BilliardBallIcons? Default => s_default.Value;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_default = new(Load);

    /// <summary>A stripe has the colour of the solid eight below it.</summary>
    public static Color ColorOf(int ball) => BallColors[ball > BilliardSim.EightBall ? ball - BilliardSim.EightBall : ball];

    public Sprite? Get(int ball) => ball is >= 0 and < BilliardSim.BallCount ? draw(ball) : null;

    private static BilliardBallIcons? Load()
    {
        var icons = Resources.Load<BilliardBallIcons>(DefaultResourcePath);
        if (icons is null)
            Log.Warning("[BilliardBallIcons] Нет Resources/UI/Billiards/BilliardBallIcons — шары рисуются цветными кругами.");
        return icons;
    }
}
