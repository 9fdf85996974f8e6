namespace Quarnby.Content;

/// <summary>The wind of the steppe, far below the menu's music.</summary>
internal sealed class MenuAmbience : Component
{
    private const float Volume = 0.18f;

    private SoundSource? _wind;

    protected override void Started()
    {
        _wind = Add<SoundSource>(static s => (s.Clip, s.Loops, s.Volume) = (GameSfx.GetClip("amb_steppe"), true, 0));
        _wind.Play();
    }

    protected override void Frame() => _wind!.Volume = Volume * GameSfx.SfxVolume;
}
