namespace Quarnby;

/// <summary>A lamp that is on at night, until the post that it stands on is knocked over.</summary>
public sealed class NightLight : Component
{
    /// <summary>None takes the first on this node or below.</summary>
    public LampSource? light;
    public float intensityMultiplier = 1.4f;

    /// <summary>Shown while it is lit.</summary>
    public ModelRenderer[] poolRenderers = [];
    public bool useRealLight = true;

    private DestructibleProp? _destructible;
    private bool _broken;

    /// <summary>For a glass that is part of something else.</summary>
    public Signal<bool> Switched { get; } = new();

    public bool IsLit { get; private set; }

    internal bool IsRegistered { get; set; }

    protected override void Created()
    {
        light ??= Node.GetInChildren<LampSource>(evenInactive: true);
        _destructible = Node.GetInParents<DestructibleProp>() ?? light?.Node.GetInParents<DestructibleProp>();
        if (light is not null)
            light.Light.Light *= intensityMultiplier;
        else if (!HasPoolRenderers())
            Log.Warning($"[NightLight] {Node.Name}: нет ни Light, ни пятен", this);
    }

    protected override void Activated()
    {
        if (_broken)
            return;
        NightLightsManager.Register(this);
        WhileActive.Listen(_destructible?.KnockedOver, HandleKnockedOver);
    }

    protected override void Deactivated() => NightLightsManager.Unregister(this);

    public bool HasPoolRenderers() => poolRenderers.Length > 0;

    public void SetLit(bool lit)
    {
        IsLit = lit && !_broken;
        light.Live?.IsEnabled = IsLit && useRealLight;
        foreach (var spot in poolRenderers)
            spot.Live?.IsEnabled = IsLit;
        Switched.Raise(IsLit);
    }

    public void HandleKnockedOver(DestructibleProp prop)
    {
        _broken = true;
        SetLit(false);
        NightLightsManager.Unregister(this);
    }
}
