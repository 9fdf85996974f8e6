namespace Quarnby;

// The tyre's voice while it skids.
public sealed partial class Veltra_WheelCollider
{
    private const float FarthestHeard = 60;

    private SoundSource? _skidSound;

    private void Screech()
    {
        var ground = VeltraGroundMaterials?.frictions.ElementAtOrDefault(groundIndex);
        var volume = isSkidding && isGrounded && ground is not null ? Maths.Clamp01(TotalSlip - (ground.slip / 2)) * ground.volume : 0;
        if (volume == 0 && _skidSound.Live is not { IsPlaying: true })
            return;
        if (ground?.groundSound is not { } clip)
        {
            _skidSound.Live?.Stop();
            return;
        }
        var source =
            _skidSound.Live
            ?? (
                _skidSound = Veltra_AudioSource.NewAudioSource(
                    null,
                    Node,
                    clip.Name,
                    5,
                    FarthestHeard,
                    0,
                    clip,
                    loop: true,
                    playNow: false,
                    destroyAfterFinished: false
                )
            );
        if (source.Clip != clip)
        {
            source.Stop();
            source.Clip = clip;
        }
        source.Volume = Maths.MoveTowards(source.Volume, volume, Time.Delta * 5);
        if (source.Volume == 0)
            source.Stop();
        else if (!source.IsPlaying)
            source.Play();
    }
}
