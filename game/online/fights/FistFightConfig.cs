namespace Quarnby;

/// <summary>Every number of a fist fight, in seconds, metres and degrees, and what it shows and plays. Nothing writes it at run time.</summary>
public sealed class FistFightConfig
{
    public const string ResourcePath = "FistFightConfig";

    private static FistFightConfig? s_loaded;

    public float maxHp = 100;
    public float maxStamina = 100;
    public float staminaRegen = 20;
    public float staminaRegenBlockingMult = 0.35f;
    public float staminaRegenDelay = 0.7f;

    /// <summary>What is left of a punch that is thrown without stamina.</summary>
    public float minDamageMult = 0.3f;
    public float bodyPunchChance = 0.5f;

    /// <summary>At full stamina; also the most that one hit may claim.</summary>
    public float lightDamage = 21;
    public float lightStaminaCost = 10;

    /// <summary>From a punch's start to its contact, and to its end, at speed 1.</summary>
    public float lightHitTime = 0.22f,
        lightRecovery = 0.45f;
    public float lightHitStun = 0.35f;

    public float punchAnimSpeedFull = 1.6f;
    public float punchAnimSpeedTired = 1;
    public float reactionAnimSpeed = 1.3f;

    /// <summary>The share of the damage that goes through a block.</summary>
    public float blockLightPass = 0.15f;
    public float blockLightStaminaDrain = 8;
    public float guardBreakStun = 0.9f;
    public float blockSwayDegrees = 7;
    public float blockSwaySeconds = 0.35f;

    public float dodgeAnimSpeed = 2;
    public float dodgeStaminaCost = 15;

    /// <summary>From a dodge's start: how long nothing hits, and until the next action.</summary>
    public float dodgeDuration = 0.6f,
        dodgeRecovery = 0.75f;

    public float countdownSeconds = 3;
    public float roundSeconds = 90;

    /// <summary>The fighters stand in place, so it must stay below <see cref="lightReach"/>.</summary>
    public float fightDistance = 1;
    public float returnSpeed = 1.5f;
    public float lostOpponentDistance = 25;

    public float hitStopLight = 0.06f;
    public float hitStopHeavy = 0.12f;
    public float shakeLight = 1.5f;
    public float shakeHeavy = 3.5f;
    public float shakeDuration = 0.22f;
    public bool vibrateOnHeavy = true;

    /// <summary>Each of its emitters throws all the particles that it can hold.</summary>
    public Node? hitVfxPrefab;
    public float heavyVfxScale = 1.6f;

    public float lightReach = 1.6f;
    public float punchHalfAngle = 55;

    /// <summary>What the defender adds to the reach, for the two games never quite agree on places.</summary>
    public float hitLagTolerance = 1.2f;
    public float blockHalfAngle = 75;
    public float aimAssistRange = 3;
    public int[] stakes = [0, 500, 1000, 5000, 10000];
    public float challengeTimeout = 20;

    public float knockdownSeconds = 3;

    /// <summary>Metres a second; above about 2.5 the body flies instead of sinking.</summary>
    public float ragdollNudge = 1.4f;
    public float ragdollNudgeLegsShare = 0.45f;
    public float ragdollGetUpBlend = 0.35f;

    /// <summary>Assumed of the clip when its first frame can't be measured.</summary>
    public bool getUpFromBack = true;
    public float ragdollMass = 70;
    public string ragdollLayer = "Ignore Raycast";

    public Clip? stanceClip,
        blockClip,
        dodgeClip,
        punchLeftClip,
        punchRightClip,
        getUpClip;

    /// <summary>Without one, that hand always goes for the head.</summary>
    public Clip? punchBodyLeftClip,
        punchBodyRightClip;

    /// <summary>The first stands in for those that are missing.</summary>
    public Clip? hitLightClip,
        hitLeftClip,
        hitRightClip,
        hitBody1Clip,
        hitBody2Clip;

    /// <summary>Without it the guard is always high.</summary>
    public Clip? blockLowClip;
    public Clip? blockHitLowClip,
        blockHitHighClip;

    /// <summary>Builds the fight's HUD when it is first needed; without it there is a plain one.</summary>
    public Func<Node>? hudPrefab;

    /// <summary>Ids of sounds, of which one is picked.</summary>
    public string[] hitSounds = [],
        heavyHitSounds = [],
        blockSounds = [];
    public string? knockoutSound,
        swingSound,
        bellSound;
    public float soundVolume = 0.9f;

    public float KnockoutTotalSeconds => MathF.Max(0.5f, knockdownSeconds);

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_loaded = null;

    public static FistFightConfig Get() => s_loaded ??= Resources.Load<FistFightConfig>(ResourcePath) ?? Defaults();

    public float DamageMultForStamina(float staminaFraction) => Maths.Lerp(minDamageMult, 1, staminaFraction);

    public float PunchSpeedForStamina(float staminaFraction) =>
        MathF.Max(0.1f, Maths.Lerp(punchAnimSpeedTired, punchAnimSpeedFull, staminaFraction));

    private static FistFightConfig Defaults()
    {
        Log.Warning(
            "[FistFight] Resources/FistFightConfig.asset не найден — дефолтный баланс. Создай: Quarnby → Fist Fight → Create Config."
        );
        return new();
    }
}
