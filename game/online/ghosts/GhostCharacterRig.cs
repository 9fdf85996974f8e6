namespace Quarnby;

/// <summary>Dresses a character's ghost in a skin, and knows where that skin carries things and how it walks.</summary>
public sealed class GhostCharacterRig : Component
{
    public Animator? animator;

    private Node? _instance;

    /// <summary>Taken off the figure, and kept for its settings.</summary>
    private CharacterSkinRig? _skin;
    private Node? _carrySocket;

    public string AppliedSkinId { get; private set; } = "";

    protected override void Destroyed() => ReleaseInstance();

    /// <summary>True when a new skin was put on. What hung on the bones of the old one goes with it.</summary>
    public bool ApplySkin(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId) || skinId == AppliedSkinId || SkinLibrary.Acquire(skinId) is not { } model)
            return false;
        var figure = model.CopyAsTemplate("GhostSkin_" + skinId);
        var skin = figure.GetOrAdd<CharacterSkinRig>();
        GhostModelFactory.StripSkinInstance(figure);
        figure.IsActive = true;
        figure.SetParent(Node, keepPlace: false);
        ReleaseInstance();
        (AppliedSkinId, _instance, _skin) = (skinId, figure, skin);
        animator?.Rebind();
        _carrySocket = skin.ResolveCarrySocket(animator);
        return true;
    }

    public void ReleaseInstance()
    {
        _instance.Live?.Destroy();
        SkinLibrary.Release(AppliedSkinId);
        AppliedSkinId = "";
        (_instance, _skin, _carrySocket) = (null, null, null);
    }

    /// <summary>Appends what the skin plays in the place of the game's clips, and tells how many they are.</summary>
    public int CollectGameOverrides(SkinAnimationSlots? slots, List<(Clip Original, Clip Own)> into) =>
        _skin?.CollectGameOverrides(slots, into) ?? 0;

    public float LocomotionAnimScale(float speed) =>
        _skin is { HasLocomotionSpeedScale: true } skin && SkinAnimationSlots.Instance is { } slots
            ? slots.EvaluateLocomotionScale(speed, skin.WalkAnimSpeedScale, skin.RunAnimSpeedScale)
            : 1;

    /// <summary>For what both hands hold.</summary>
    public bool TryGetActiveCarry(out Node? socket, out Vector3 posOffset, out Vector3 eulerOffset)
    {
        posOffset = _skin?.BarrelPositionOffset ?? default;
        eulerOffset = _skin?.BarrelEulerOffset ?? default;
        return (socket = _carrySocket) is not null;
    }

    /// <summary>For what one hand holds.</summary>
    public bool TryGetCanisterCarry(out Node? socket, out Vector3 posOffset, out Vector3 eulerOffset)
    {
        posOffset = _skin?.CanisterPositionOffset ?? default;
        eulerOffset = _skin?.CanisterEulerOffset ?? default;
        return (socket = _skin?.CanisterSocket ?? _carrySocket) is not null;
    }
}
