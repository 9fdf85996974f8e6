namespace Quarnby;

/// <summary>Lets a ghost drink or smoke as its owner does, with a copy of the item in its hand.</summary>
public sealed class GhostConsumeDriver
{
    private const string Tag = "[GhostConsumeDriver]",
        LayerName = "UpperBody_Consume";
    private const float FallbackLoopSeconds = 3;

    private readonly ConsumeHoldMotion _motion = new(Tag);
    private Animator? _animator;
    private Node? _restParent;

    /// <summary>What is being played; none while idle.</summary>
    private ConsumeAnimationLibrary.Profile? _profile;
    private byte? _appliedItem;
    private Node? _holder,
        _prop;

    /// <param name="restParent">Keeps the holder of the prop while the hand is empty.</param>
    public void Bind(Animator animator, Node restParent)
    {
        if (animator != _animator)
        {
            (_profile, _appliedItem) = (null, null);
            DestroyProp();
        }
        (_animator, _restParent) = (animator, restParent);
    }

    /// <param name="netState">As <see cref="PlayerConsumeAnimator.NetState"/> gives it.</param>
    public void Apply(byte netState, byte itemIndex, bool allowed)
    {
        if (_animator.Live is not { } animator)
            return;
        var kind = (ItemUseAnimation)(netState & PlayerConsumeAnimator.NetKindMask);
        if (!allowed || kind == ItemUseAnimation.None || (_profile?.kind != kind && !Begin(animator, kind)))
        {
            StopAnim();
            return;
        }
        if (itemIndex != _appliedItem)
            ApplyProp(itemIndex);
        _motion.SetHold((netState & PlayerConsumeAnimator.NetHoldBit) != 0, raiseNow: true);
    }

    public void Tick()
    {
        if (_profile is not null)
            _motion.Tick();
    }

    /// <summary>The ghost has another skin, and so another hand.</summary>
    public void OnRebind()
    {
        if (_profile is null || _animator.Live is not { } animator)
            return;
        animator.SetBool(_profile.boolParameter, true);
        _motion.OnRebind();
        ApplyProp(_appliedItem ?? 0);
    }

    private bool Begin(Animator animator, ItemUseAnimation kind)
    {
        if (
            ConsumeAnimationLibrary.Instance is not { } library
            || library.Get(kind) is not { } profile
            || !animator.Has(profile.boolParameter)
        )
            return false;
        StopAnim();
        _profile = profile;
        animator.SetBool(profile.boolParameter, true);
        _motion.Bind(animator, animator.FindLayer(LayerName), library.speedParameter, FallbackLoopSeconds);
        _motion.Begin(profile);
        return true;
    }

    private void StopAnim()
    {
        if (_profile is null)
            return;
        _animator.Live?.SetBool(_profile.boolParameter, false);
        _motion.End(writeSpeed: true);
        (_profile, _appliedItem) = (null, null);
        HideProp();
    }

    private void ApplyProp(byte itemIndex)
    {
        _appliedItem = itemIndex;
        HideProp();
        var item = ItemRegistry.Instance?.FromNetCode(itemIndex);
        var source = item is null ? _profile!.defaultProp : ConsumePropUtil.ResolveSource(item, ConsumeAnimationLibrary.Instance);
        if (source is null || !AttachHolderToHand(item))
            return;
        _prop = GhostModelFactory.CreatePropGhost(item?.itemId ?? $"default_{_profile!.kind}", source, _holder);
        _prop?.SetLocalPlace(source.LocalPosition, source.LocalRotation);
    }

    private bool AttachHolderToHand(ItemData? item)
    {
        if (_animator!.Bone("RightHand") is not { } hand)
            return false;
        _holder = _holder.Live ?? new("GhostConsumePropHolder", hand);
        ConsumePropUtil.PlaceHolder(
            _holder,
            hand,
            item?.handPropPositionOffset ?? default,
            item?.handPropEulerOffset ?? default,
            item?.handPropScale ?? 1
        );
        _holder.IsActive = true;
        return true;
    }

    private void HideProp()
    {
        DestroyProp();
        _holder.Live?.IsActive = false;
        _holder.Live?.SetParent(_restParent, keepPlace: false);
    }

    private void DestroyProp()
    {
        _prop.Live?.IsActive = false;
        _prop.Live?.Destroy();
        _prop = null;
    }
}
