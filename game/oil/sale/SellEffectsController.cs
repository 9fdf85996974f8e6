namespace Quarnby;

/// <summary>What a sale looks and sounds like: barrels vanish, coins fly to the money counter, and each unit ticks a little higher.</summary>
public sealed class SellEffectsController : Component
{
    private const float IconScatter = 30,
        IconRise = 100;
    private const float VfxSeconds = 2;
    private const int SmallSale = 150,
        SmallSaleIcons = 3,
        MoneyPerIcon = 50;

    public SoundSource? audioSource;
    public SoundClip? sellSound,
        hydraulicSound,
        barrelDisappearSound,
        sellTickSound;

    public Node? moneyIconPrefab;
    public Rectangle? effectsCanvas;

    /// <summary>Where <see cref="PlayMoneyEffect"/> begins.</summary>
    public Node? moneySpawnPoint;

    /// <summary>The money counter.</summary>
    public Rectangle? moneyTargetUI;
    public int moneyIconCount = 5;
    public float moneyAnimDuration = 0.8f;
    public float moneySpawnDelay = 0.1f;
    public Ease moneyCurve = Ease.InOutQuad;

    public float tickPitchStart = 0.9f,
        tickPitchEnd = 1.6f,
        tickPitchHighDemandBonus = 0.15f;
    public Node? barrelDisappearVFX;

    protected override void Started()
    {
        audioSource ??= Add<SoundSource>();
        GameSfx.Resolve(ref sellSound, "sell_complete");
        GameSfx.Resolve(ref hydraulicSound, "unload_hydraulic");
        GameSfx.Resolve(ref barrelDisappearSound, "barrel_vanish");
        GameSfx.Resolve(ref sellTickSound, "sell_tick");
    }

    public void PlayCoinBurst(Vector3 worldPosition, int count)
    {
        for (var i = 0; i < Math.Max(1, count); i++)
            FlyIcon(worldPosition);
    }

    public void PlayBarrelDisappearVFX(Vector3 worldPosition) =>
        barrelDisappearVFX?.Copy(position: worldPosition).Destroy(after: VfxSeconds);

    public void PlayBarrelDisappearEffect(Vector3 worldPosition)
    {
        PlayBarrelDisappearVFX(worldPosition);
        Play(barrelDisappearSound, 1);
    }

    /// <summary>One of some units: the first sounds lowest.</summary>
    public void PlaySellTick(int index, int total, bool highDemand)
    {
        var share = total < 2 ? 1 : Maths.Clamp01((index - 1f) / (total - 1));
        var pitch = Maths.Lerp(tickPitchStart, tickPitchEnd, share) + (highDemand ? tickPitchHighDemandBonus : 0);
        Play(sellTickSound ?? barrelDisappearSound, Math.Clamp(pitch, 0.5f, 3));
    }

    public void PlayHydraulicSound() => Play(hydraulicSound, 1);

    public void PlaySellSound() => Play(sellSound, 1);

    public void PlaySimpleSellFeedback()
    {
        PlaySellSound();
        PlayHydraulicSound();
    }

    public void PlayMoneyEffect(int amount) =>
        Run(MoneySteps(amount < SmallSale ? SmallSaleIcons : Math.Min(amount / MoneyPerIcon, moneyIconCount)));

    private IEnumerator<Wait> MoneySteps(int icons)
    {
        for (var i = 0; i < icons; i++)
        {
            FlyIcon(moneySpawnPoint.Live?.Position);
            yield return Wait.Seconds(moneySpawnDelay);
        }
    }

    private void FlyIcon(Vector3? worldPosition)
    {
        if (moneyIconPrefab is null || effectsCanvas.Live is not { } ground)
            return;
        var icon = moneyIconPrefab.Copy(ground.Node);
        if (icon.Get<Rectangle>() is not { } rect)
        {
            icon.Destroy();
            return;
        }
        var from =
            StartOn(ground, worldPosition) + new Vector2(Chance.Range(-IconScatter, IconScatter), Chance.Range(-IconScatter, IconScatter));
        var to = moneyTargetUI.Live is { } target ? target.ToOther(ground, target.LocalArea.Centre) : Vector2.Zero;
        var over = ((from + to) / 2) + new Vector2(0, IconRise);
        Tween
            .Start(
                rect,
                "fly",
                0,
                1,
                moneyAnimDuration,
                share =>
                {
                    rect.LocalPosition = Vector2.Lerp(Vector2.Lerp(from, over, share), Vector2.Lerp(over, to, share), share);
                    rect.Scale = new(1 - (share / 2));
                }
            )
            .With(moneyCurve)
            .Then(icon.Destroy);
    }

    private static Vector2 StartOn(Rectangle ground, Vector3? worldPosition)
    {
        if (worldPosition is not { } position || Camera.Main is not { } camera)
            return Vector2.Zero;
        var pixel = camera.ToScreen(position);
        return ground.ToLocal(new(pixel.X, pixel.Y));
    }

    private void Play(SoundClip? clip, float pitch)
    {
        if (audioSource.Live is not { } source || clip is null)
            return;
        source.Pitch = pitch;
        source.PlayOnce(clip, GameSfx.UiVolume);
    }
}
