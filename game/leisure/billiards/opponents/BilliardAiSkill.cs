namespace Quarnby;

/// <summary>How well a computer opponent plays.</summary>
public record struct BilliardAiSkill
{
    /// <summary>Standard deviation of the aim, in degrees.</summary>
    public float angleNoiseDeg;

    /// <summary>Standard deviation of the power, as a share of it.</summary>
    public float powerNoise;

    /// <summary>How many of the easiest pots are tried out.</summary>
    public int candidatesToSimulate;
    public bool tryPowerVariants;
    public bool useSpin;

    /// <summary>How much it counts where the balls come to lie.</summary>
    public float positionWeight;

    /// <summary>Of taking the second best shot.</summary>
    public float mistakeChance;
    public float thinkSecondsMin;
    public float thinkSecondsMax;

    public static readonly BilliardAiSkill Weak = new()
    {
        angleNoiseDeg = 2.2f,
        powerNoise = 0.2f,
        candidatesToSimulate = 1,
        mistakeChance = 0.35f,
        thinkSecondsMin = 0.5f,
        thinkSecondsMax = 1.2f,
    };

    public static readonly BilliardAiSkill Medium = new()
    {
        angleNoiseDeg = 0.7f,
        powerNoise = 0.1f,
        candidatesToSimulate = 3,
        tryPowerVariants = true,
        useSpin = true,
        positionWeight = 0.4f,
        mistakeChance = 0.1f,
        thinkSecondsMin = 0.6f,
        thinkSecondsMax = 1.5f,
    };

    public static readonly BilliardAiSkill Strong = new()
    {
        angleNoiseDeg = 0.35f,
        powerNoise = 0.06f,
        candidatesToSimulate = 5,
        tryPowerVariants = true,
        useSpin = true,
        positionWeight = 1,
        mistakeChance = 0.03f,
        thinkSecondsMin = 0.8f,
        thinkSecondsMax = 1.8f,
    };

    /// <summary>One to five, by the steadiness of the aim.</summary>
    public readonly int Stars =>
        angleNoiseDeg switch
        {
            <= 0.25f => 5,
            <= 0.5f => 4,
            <= 0.8f => 3,
            <= 1.5f => 2,
            _ => 1,
        };
}
