namespace Quarnby;

/// <summary>The look of an old console: large square pixels, close fog, no shadows.</summary>
public sealed class PS1RenderController : Manager<PS1RenderController>
{
    private const float ShadowsFrom = 0.1f,
        UsualShadowDistance = 50;

    public float ps1RenderScale = 0.35f;
    public float ps1FogStart = 5,
        ps1FogEnd = 40;
    public Color ps1FogColor = new(0.6f, 0.55f, 0.45f);

    /// <summary>From before the first change, not from the start: the player may have chosen another quality since.</summary>
    private (float RenderScale, bool Fog, LinearFog? LinearFog, float ShadowDistance)? _saved;

    public bool IsPS1Active { get; private set; }
    public static float CurrentRenderScale => GraphicsSettings.RenderScale;
    public static bool AreShadowsEnabled => GraphicsSettings.ShadowDistance > ShadowsFrom;

    protected override void Created() => Listen(GameSettings.Applied, StayOnTop);

    protected override void Destroyed() => DisablePS1Mode();

    public void EnablePS1Mode()
    {
        SetRenderScale(ps1RenderScale);
        SetFog(true);
        SetShadows(false);
        IsPS1Active = true;
    }

    /// <summary>Also takes back what was set one by one.</summary>
    public void DisablePS1Mode()
    {
        if (_saved is not { } saved)
            return;
        GraphicsSettings.RenderScale = saved.RenderScale;
        GraphicsSettings.BlockyUpscaling = false;
        GraphicsSettings.Fog = saved.Fog;
        GraphicsSettings.LinearFog = saved.LinearFog;
        GraphicsSettings.ShadowDistance = saved.ShadowDistance;
        (_saved, IsPS1Active) = (null, false);
    }

    public void SetRenderScale(float scale)
    {
        Save();
        GraphicsSettings.RenderScale = Math.Clamp(scale, 0.1f, 2);
        GraphicsSettings.BlockyUpscaling = scale < 0.99f;
    }

    public void SetFog(bool on)
    {
        Save();
        GraphicsSettings.Fog = on;
        if (on)
            GraphicsSettings.LinearFog = new(ps1FogStart, ps1FogEnd, ps1FogColor);
    }

    public void SetShadows(bool on)
    {
        Save();
        var distance = _saved!.Value.ShadowDistance;
        GraphicsSettings.ShadowDistance =
            !on ? 0
            : distance > ShadowsFrom ? distance
            : UsualShadowDistance;
    }

    /// <summary>A quality that is chosen meanwhile shows when this look ends.</summary>
    private void StayOnTop()
    {
        if (_saved is { } saved)
            _saved = saved with { RenderScale = GraphicsSettings.RenderScale, ShadowDistance = GraphicsSettings.ShadowDistance };
        if (IsPS1Active)
            EnablePS1Mode();
    }

    private void Save() =>
        _saved ??= (GraphicsSettings.RenderScale, GraphicsSettings.Fog, GraphicsSettings.LinearFog, GraphicsSettings.ShadowDistance);
}
