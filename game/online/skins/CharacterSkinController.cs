namespace Quarnby;

/// <summary>Gives the player the figure of the chosen skin. The animator stays, and so does what the hands hold.</summary>
// After the walking controller, which writes "MotionSpeed" anew in every frame.
[CallOrder(10)]
public sealed class CharacterSkinController : Component
{
    public Animator? playerAnimator;
    public bool applyOnStart = true;

    /// <summary>Worn when the save names no skin, and when no better model is there.</summary>
    public string editorFallbackSkinId = "worker";

    /// <summary>The figure was exchanged: whatever hung on its bones must find the new ones.</summary>
    public Signal<string> OnModelChanged { get; } = new();

    private readonly List<Clip> _appliedAnimOriginals = [];
    private string _pendingSkinId = "";
    private bool _animOverridesPending;
    private PlayerCarry? _carry;
    private PlayerChopTool? _chopTool;
    private ThirdPersonController? _tpc;

    public static CharacterSkinController? Local { get; private set; }

    /// <summary>Rises with every exchange of the figure.</summary>
    public static int RendererVersion { get; private set; }

    public string CurrentSkinId { get; private set; } = "";
    public Node? CurrentInstance { get; private set; }
    public CharacterSkinRig? CurrentRig { get; private set; }
    public Animator? PlayerAnimator => playerAnimator;

    private static bool IsInVehicle => CarEnterExit.CurrentDrivenCar is not null;
    private string ChosenSkinId => SkinManager.CurrentSkinId is { Length: > 0 } chosen ? chosen : editorFallbackSkinId;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => (Local, RendererVersion) = (null, 0);

    protected override void Created()
    {
        playerAnimator ??= Get<Animator>();
        _carry = Node.GetInChildren<PlayerCarry>(evenInactive: true);
        _chopTool = Get<PlayerChopTool>();
        _tpc = Get<ThirdPersonController>();
        if (Node.Tag == "Player")
            Local = this;
    }

    protected override void Activated() => WhileActive.Listen(SkinManager.OnSkinChanged, Wear);

    protected override void Started()
    {
        if (applyOnStart && !Apply(ChosenSkinId))
            Log.Warning($"[CharacterSkinController] Стартовый скин '{ChosenSkinId}' не применён — игрок без модели", this);
    }

    protected override void Frame()
    {
        if (IsInVehicle)
            return;
        ScaleLocomotion();
        if (_pendingSkinId.Length > 0)
            Apply(_pendingSkinId);
        else if (_animOverridesPending)
            CatchUpOnClips();
    }

    protected override void Destroyed()
    {
        if (Local == this)
            Local = null;
        SkinLibrary.Release(CurrentSkinId);
        (CurrentSkinId, CurrentInstance, CurrentRig) = ("", null, null);
    }

    /// <summary>Puts the skin on; in a vehicle, once the player is out. False when there is no model for it, and none to stand in.</summary>
    public bool Apply(string? skinId, bool force = false)
    {
        if (string.IsNullOrEmpty(skinId))
            return false;
        // The latest wish counts, also when it is for the skin that is on.
        _pendingSkinId = "";
        if (!force && Wears(skinId))
            return true;
        if (CurrentInstance.Live is not null && IsInVehicle)
        {
            _pendingSkinId = skinId;
            return true;
        }
        if (WithModel(skinId) is not { } available)
            return false;
        if (force || !Wears(available))
            Exchange(available);
        return true;
    }

    public void RefreshModel() => Apply(ChosenSkinId, force: true);

    private void Wear(string skinId) => Apply(skinId);

    private bool Wears(string skinId) => skinId == CurrentSkinId && CurrentInstance.Live is not null;

    /// <summary>The skin itself, or else the first of its class, or else the last resort.</summary>
    private string? WithModel(string skinId)
    {
        if (SkinLibrary.HasPrefab(skinId))
            return skinId;
        string[] standIns = [SkinManager.DefaultSkinFor(SkinManager.ResolveClassId(skinId)), editorFallbackSkinId];
        var standIn = Array.Find(standIns, SkinLibrary.HasPrefab);
        var outcome = standIn is null ? "nothing can stand in" : $"'{standIn}' stands in";
        Log.Warning(
            $"[CharacterSkinController] The skin '{skinId}' has no model \"{SkinLibrary.ResolveResourcePath(skinId)}\": {outcome}",
            this
        );
        return standIn;
    }

    private void Exchange(string skinId)
    {
        Get<EmoteController>()?.StopEmote();
        _chopTool.Live?.DetachTools();
        var (oldInstance, oldSkinId) = (CurrentInstance, CurrentSkinId);
        var figure = SkinLibrary.Instantiate(skinId, Node)!;
        // The animator takes the first figure that it finds, and the old one is still there.
        figure.SiblingIndex = 0;
        var rig = RigOf(figure);
        rig.DisableOwnAnimator();
        (CurrentSkinId, CurrentInstance, CurrentRig) = (skinId, figure, rig);
        _animOverridesPending = IsInVehicle;
        if (!IsInVehicle)
            ApplyAnimationOverrides(rig);
        playerAnimator?.Rebind();

        ApplyCarry(rig);
        oldInstance.Live?.Destroy();
        SkinLibrary.Release(oldSkinId);
        _carry.Live?.RefreshAnimatorState();
        _chopTool.Live?.ReattachTools();
        RendererVersion++;
        KeepSeated();
        OnModelChanged.Raise(skinId);
    }

    private CharacterSkinRig RigOf(Node figure)
    {
        if (figure.Get<CharacterSkinRig>() is null)
            Log.Warning($"[CharacterSkinController] {figure.Name} has no CharacterSkinRig, and gets a plain one", this);
        return figure.GetOrAdd<CharacterSkinRig>();
    }

    private void ApplyAnimationOverrides(CharacterSkinRig? rig)
    {
        if (playerAnimator is null || (rig is not { HasGameAnimations: true } && _appliedAnimOriginals.Count == 0))
            return;
        List<(Clip, Clip)> pairs = [];
        rig?.CollectGameOverrides(SkinAnimationSlots.Instance, pairs);
        var own = playerAnimator.Controller is { Original: not null } present ? present : EmoteRig.EnsureOwnOverride(playerAnimator, out _);
        SkinAnimationOverrides.Apply(own, pairs, _appliedAnimOriginals);
    }

    private void CatchUpOnClips()
    {
        _animOverridesPending = false;
        ApplyAnimationOverrides(CurrentRig);
        playerAnimator?.Rebind();
        _carry.Live?.RefreshAnimatorState();
    }

    private void ApplyCarry(CharacterSkinRig rig)
    {
        if (_carry.Live is not { } carry)
            return;
        var socket = rig.ResolveCarrySocket(playerAnimator);
        if (socket is null)
            Log.Warning("[CharacterSkinController] У скина нет сокета переноски и кисти RightHand — груз носить негде", this);
        carry.SetCarrySocket(
            socket,
            rig.BarrelPositionOffset,
            rig.BarrelEulerOffset,
            rig.CanisterPositionOffset,
            rig.CanisterEulerOffset,
            rig.CanisterSocket
        );
        Get<CarryGrip>()?.Socket = socket;
    }

    private void KeepSeated()
    {
        if (CarEnterExit.CurrentDrivenCar is not { } car)
            return;
        car.RefreshPlayerRenderers();
        if (car.sittingAnimationParameter.Length > 0)
            playerAnimator?.SetBool(car.sittingAnimationParameter, true);
    }

    private void ScaleLocomotion()
    {
        if (CurrentRig is not { HasLocomotionSpeedScale: true } rig || _tpc.Live is not { IsEnabled: true })
            return;
        if (playerAnimator is not { } animator || SkinAnimationSlots.Instance is not { } slots)
            return;
        var scale = slots.EvaluateLocomotionScale(animator.GetFloat("Speed"), rig.WalkAnimSpeedScale, rig.RunAnimSpeedScale);
        animator.SetFloat("MotionSpeed", scale * animator.GetFloat("MotionSpeed"));
    }
}
