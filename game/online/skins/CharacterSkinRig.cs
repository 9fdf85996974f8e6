namespace Quarnby;

/// <summary>On the root of a skin's model: where it carries things, and the movements that it has of its own.</summary>
public sealed class CharacterSkinRig : Component
{
    private const float SlowestScale = 0.25f;
    private const float FastestScale = 3;

    /// <summary>For both hands; without it the right hand serves.</summary>
    public Node? CarrySocket { get; set; }

    /// <summary>For one hand; without it the other socket serves.</summary>
    public Node? CanisterSocket { get; set; }

    public Vector3 BarrelPositionOffset { get; set; } = new(0, 0, 0.5f);
    public Vector3 BarrelEulerOffset { get; set; }
    public Vector3 CanisterPositionOffset { get; set; } = new(0, 0, 0.4f);
    public Vector3 CanisterEulerOffset { get; set; }
    public SkinnedRenderer? BodyRenderer { get; set; }

    public Clip? IdleClip { get; set; }
    public Clip? WalkClip { get; set; }
    public Clip? RunClip { get; set; }
    public Clip? PodiumIdleClip { get; set; }
    public Clip? PodiumSelectedClip { get; set; }

    public float WalkAnimSpeedScale { get; set; } = 1;
    public float RunAnimSpeedScale { get; set; } = 1;

    public bool HasLocomotionSpeedScale => MathF.Abs(WalkAnimSpeedScale - 1) > 0.001f || MathF.Abs(RunAnimSpeedScale - 1) > 0.001f;
    public bool HasGameAnimations => (IdleClip ?? WalkClip ?? RunClip) is not null;
    public bool HasPodiumAnimations => (PodiumIdleClip ?? PodiumSelectedClip) is not null;

    /// <summary>Appends what it plays in the place of the game's clips, and tells how many they are.</summary>
    public int CollectGameOverrides(SkinAnimationSlots? slots, List<(Clip Original, Clip Own)>? into) =>
        Collect(into, slots?.idle, IdleClip) + Collect(into, slots?.walk, WalkClip) + Collect(into, slots?.run, RunClip);

    public int CollectPodiumOverrides(SkinAnimationSlots? slots, List<(Clip Original, Clip Own)>? into) =>
        Collect(into, slots?.podiumIdle, PodiumIdleClip) + Collect(into, slots?.podiumSelected, PodiumSelectedClip);

    public Node? ResolveCarrySocket(Animator? ownerAnimator) => CarrySocket.Live ?? ownerAnimator?.Bone("RightHand");

    public SkinnedRenderer? ResolveBodyRenderer() => BodyRenderer.Live ?? Node.GetInChildren<SkinnedRenderer>(evenInactive: true);

    /// <summary>Only the animator of whoever wears it may move the model.</summary>
    public void DisableOwnAnimator() => Get<Animator>()?.IsEnabled = false;

    public void SetLocomotionSpeedScales(float walk, float run)
    {
        WalkAnimSpeedScale = Math.Clamp(walk, SlowestScale, FastestScale);
        RunAnimSpeedScale = Math.Clamp(run, SlowestScale, FastestScale);
    }

    public void SetBarrelOffsets(Vector3 position, Vector3 euler) => (BarrelPositionOffset, BarrelEulerOffset) = (position, euler);

    public void SetAnimationClips(Clip? idle, Clip? walk, Clip? run, Clip? podiumIdle, Clip? podiumSelected)
    {
        (IdleClip, WalkClip, RunClip) = (idle, walk, run);
        (PodiumIdleClip, PodiumSelectedClip) = (podiumIdle, podiumSelected);
    }

    public void Configure(
        Node? carry,
        Node? canister,
        Vector3 barrelPos,
        Vector3 barrelEuler,
        Vector3 canisterPos,
        Vector3 canisterEuler,
        SkinnedRenderer? body
    )
    {
        (CarrySocket, CanisterSocket, BodyRenderer) = (carry, canister, body);
        (CanisterPositionOffset, CanisterEulerOffset) = (canisterPos, canisterEuler);
        SetBarrelOffsets(barrelPos, barrelEuler);
    }

    private static int Collect(List<(Clip, Clip)>? into, Clip? original, Clip? own)
    {
        if (into is null || original is null || own is null)
            return 0;
        into.Add((original, own));
        return 1;
    }
}
