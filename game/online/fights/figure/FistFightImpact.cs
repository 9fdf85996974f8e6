namespace Quarnby;

/// <summary>What makes a blow felt: the figure freezes for a moment, and dust flies where it landed.</summary>
public static class FistFightImpact
{
    private const int VfxPoolSize = 6;
    private const float BodyHeight = 1.1f,
        HeadHeight = 1.5f,
        BelowHeadBone = 0.05f;

    private static Node? s_vfxRoot;
    private static int s_vfxNext;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_vfxRoot = null;

    /// <summary>In real seconds. A second one takes the place of the first.</summary>
    public static void HitStop(Animator? animator, float seconds)
    {
        if (seconds > 0 && animator is not null)
            Tween.Start(animator, "hit stop", 0, 1, seconds, share => animator.Speed = share < 1 ? 0 : 1).With(Ease.Linear);
    }

    public static Vector3 StrikePoint(Animator? target, Node? fallbackRoot, bool body)
    {
        if (target is { IsActiveAndEnabled: true })
        {
            // Bones that nobody sees aren't placed.
            target.Update(0);
            if (body && (target.Bone("Chest") ?? target.Bone("Spine")) is { } chest)
                return chest.Position;
            if (!body && target.Bone("Head") is { } head)
                return head.Position - new Vector3(0, BelowHeadBone, 0);
        }
        return (fallbackRoot ?? target?.Node) is { } root ? root.Position + new Vector3(0, body ? BodyHeight : HeadHeight, 0) : default;
    }

    /// <summary>One more than the pool holds takes the place of the oldest.</summary>
    public static void SpawnVfx(Vector3 position, float scale)
    {
        if (FistFightConfig.Get().hitVfxPrefab is not { } template)
            return;
        var effect = (s_vfxRoot.Live ?? MakePool(template)).Child(s_vfxNext);
        s_vfxNext = (s_vfxNext + 1) % VfxPoolSize;
        effect.IsActive = false;
        (effect.Position, effect.LocalScale) = (position, new(MathF.Max(0.1f, scale)));
        effect.IsActive = true;
        foreach (var part in effect.Children)
            if (part.Get<ParticleEmitter>() is { } emitter)
                emitter.Emit(emitter.Most);
    }

    private static Node MakePool(Node template)
    {
        s_vfxRoot = Scenes.Active.Add("[FistFightVfx]");
        s_vfxNext = 0;
        for (var i = 0; i < VfxPoolSize; i++)
            template.Copy(s_vfxRoot, isAsleep: true);
        return s_vfxRoot;
    }
}
