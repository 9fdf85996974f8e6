namespace Quarnby;

/// <summary>Shows one class in the skin that is looked at. Its own animator moves whichever figure stands on it.</summary>
public sealed class CharacterPodium : Widget
{
    private const string SelectedParameter = "Selected";

    public int characterIndex;

    /// <summary>Carries the animator, and below it the figure.</summary>
    public Node characterModel = null!;
    public AnimatorController podiumController = null!;

    /// <summary>Another figure stands here now.</summary>
    public Signal OnSkinShown { get; } = new();

    private readonly List<Clip> _replacedClips = [];
    private Node? _skin;
    private Clip? _sharedIdleClip;
    private AnimatorController? _ownController;
    private bool _animatorDirty;

    public int CharacterIndex => characterIndex;
    public string ShownSkinId { get; private set; } = "";
    public bool IsSelected { get; private set; }
    public Node ModelTransform => characterModel;

    private Animator Animator => characterModel.Get<Animator>()!;

    protected override void Destroyed() => SkinLibrary.Release(ShownSkinId);

    /// <summary>False when the skin has no model; the last one stays then.</summary>
    public bool ShowSkin(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId))
            return false;
        if (skinId == ShownSkinId && _skin.Live is not null)
            return true;
        if (SkinLibrary.Instantiate(skinId, characterModel) is not { } skin)
        {
            Log.Warning($"[CharacterPodium] The model of skin '{skinId}' was not found: {SkinLibrary.ResolveResourcePath(skinId)}");
            return false;
        }
        skin.SiblingIndex = 0;
        skin.LocalRotation *= Maths.Yaw(SkinManager.Get(skinId)?.podiumYawOffset ?? 0);
        _skin.Live?.Destroy();
        SkinLibrary.Release(ShownSkinId);
        (_skin, ShownSkinId) = (skin, skinId);
        ApplyController();
        OnSkinShown.Raise();
        return true;
    }

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        Animator.SetBool(SelectedParameter, isSelected);
    }

    public void SetShown(bool isShown)
    {
        Node.IsActive = isShown;
        if (isShown && _animatorDirty)
            RefreshAnimation();
    }

    /// <summary>For the skins that have no idle movement of their own.</summary>
    public void SetSharedIdleClip(Clip? clip)
    {
        if (_sharedIdleClip == clip)
            return;
        _sharedIdleClip = clip;
        if (_skin.Live is not null)
            ApplyController();
    }

    /// <summary>Moves and turns the podium so that its figure ends there.</summary>
    public void PlaceModelAt(Vector3 position, Quaternion rotation)
    {
        var relative = Quaternion.Inverse(Node.Rotation) * characterModel.Rotation;
        Node.Rotation = rotation * Quaternion.Inverse(relative);
        Node.Position += position - characterModel.Position;
    }

    private void ApplyController()
    {
        var pairs = CollectClips(_skin!.Get<CharacterSkinRig>());
        if (pairs.Count > 0)
            _ownController ??= podiumController.WithOwnClips(podiumController.Name + " (SkinOverride)");
        if (_ownController is not null)
            SkinAnimationOverrides.Apply(_ownController, pairs, _replacedClips);
        Animator.Controller = pairs.Count > 0 ? _ownController : podiumController;
        RefreshAnimation();
    }

    private List<(Clip, Clip)> CollectClips(CharacterSkinRig? rig)
    {
        var (pairs, slots) = (new List<(Clip, Clip)>(), SkinAnimationSlots.Instance);
        if (slots is not null && rig is { HasPodiumAnimations: true })
            rig.CollectPodiumOverrides(slots, pairs);
        if (_sharedIdleClip is null || rig?.PodiumIdleClip is not null)
            return pairs;
        if (slots?.podiumIdle is { } idle)
            pairs.Add((idle, _sharedIdleClip));
        else
            Log.Warning(
                "[CharacterPodium] Общая idle не применена: в SkinAnimationSlots не задан Podium Idle (клип Idle контроллера подиума)."
            );
        return pairs;
    }

    private void RefreshAnimation()
    {
        _animatorDirty = !Animator.IsActiveAndEnabled;
        if (_animatorDirty)
            return;
        Animator.Rebind();
        Animator.Update(0);
        Animator.SetBool(SelectedParameter, IsSelected);
    }
}
