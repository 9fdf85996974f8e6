namespace Quarnby;

/// <summary>How drinking and smoking are played: states, times, and where in the clips the hand is at the mouth.</summary>
public sealed class ConsumeAnimationLibrary
{
    public const string ResourcesName = "ConsumeAnimationLibrary";

    public string speedParameter = "ConsumeSpeed";
    public Profile[] profiles =
    [
        new(),
        new()
        {
            kind = ItemUseAnimation.Smoke,
            boolParameter = "IsSmoking",
            stateBaseName = "Smoking",
            holdLabelLocKey = "consume_hold_smoke",
            holdLabelFallback = "Затянуться",
        },
    ];

    private static ConsumeAnimationLibrary? s_instance;
    private static bool s_warned;

    public static ConsumeAnimationLibrary? Instance
    {
        get
        {
            s_instance ??= Resources.Load<ConsumeAnimationLibrary>(ResourcesName);
            if (s_instance is null && !s_warned)
            {
                s_warned = true;
                Log.Warning(
                    "[ConsumeAnimationLibrary] Ассет Resources/ConsumeAnimationLibrary не найден — анимации употребления не работают."
                );
            }
            return s_instance;
        }
    }

    public sealed class Profile
    {
        public ItemUseAnimation kind = ItemUseAnimation.Drink;
        public string boolParameter = "IsDrinking";
        public string stateBaseName = "Drinking";

        /// <summary>How often the loop plays in one use.</summary>
        public float loopCycles = 1;
        public float startSeconds;

        /// <summary>0 when it isn't known.</summary>
        public float loopSeconds;

        /// <summary>Shares of the loop, and of the start clip, at which the hand is at the mouth.</summary>
        public float[] holdPoints = [],
            startHoldPoints = [];

        /// <summary>How much faster it is used up while the button is held.</summary>
        public float holdSpeed = 3;
        public float holdRaiseSeconds = 0.35f;
        public float holdSeekSpeed = 3;
        public string holdLabelLocKey = "consume_hold_drink";
        public string holdLabelFallback = "Пить";
        public Node? defaultProp;

        public string LoopStateName => stateBaseName;
        public string StartStateName => field ??= stateBaseName + "_Start";
        public string StopStateName => stateBaseName + "_Stop";
        public bool HasHoldPoints => holdPoints.Length + startHoldPoints.Length > 0;
        public string HoldLabel => ItemData.Words(holdLabelLocKey, holdLabelFallback);
        public float HoldRate => MathF.Max(1, holdSpeed);

        public float LoopSecondsOr(float fallback) => loopSeconds > 0.01f ? loopSeconds : fallback;
    }

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => (s_instance, s_warned) = (null, false);

    public Profile? Get(ItemUseAnimation kind) => IndexOf(kind) is >= 0 and var index ? profiles[index] : null;

    public int IndexOf(ItemUseAnimation kind) => Array.FindIndex(profiles, profile => profile.kind == kind);
}
