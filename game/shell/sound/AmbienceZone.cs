namespace Quarnby;

/// <summary>A sound that comes from everywhere while the player is in a zone, on foot or driving.</summary>
public sealed class AmbienceZone : Component
{
    private const float AtOnce = 100;

    public string clipName = "amb_refinery";
    public float volume = 0.5f;
    public float fadeInSeconds = 1.5f;
    public float fadeOutSeconds = 2;

    private static readonly List<AmbienceZone> Zones = [];

    private readonly HashSet<Collider> _inside = [];
    private SoundSource? _source;
    private float _currentVolume;

    /// <summary>How far the player is in a zone: 0 in the open, 1 where one is heard in full.</summary>
    public static float Presence
    {
        get
        {
            var most = 0f;
            foreach (var zone in Zones)
                if (zone._currentVolume > 0)
                    most = Math.Max(most, zone._currentVolume / zone.volume);
            return Maths.Clamp01(most);
        }
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Zones.Clear();
    }

    protected override void Created() => Get<Collider>()?.IsTrigger = true;

    protected override void Activated() => Zones.Add(this);

    protected override void TriggerEntered(Collider other) => _inside.Add(other);

    protected override void TriggerLeft(Collider other) => _inside.Remove(other);

    protected override void Frame()
    {
        var target = IsPlayerInside() ? volume : 0;
        if (target > 0 && _source is null && !TryMakeSource())
            return;
        if (_source.Live is not { } source)
            return;
        var seconds = target > _currentVolume ? fadeInSeconds : fadeOutSeconds;
        _currentVolume = Maths.MoveTowards(_currentVolume, target, (seconds > 0.01f ? 1 / seconds : AtOnce) * Time.RealDelta);
        source.Volume = _currentVolume * GameSfx.SfxVolume;
        if (_currentVolume > 0 && !source.IsPlaying)
            source.Play();
        if (_currentVolume <= 0)
            source.Stop();
    }

    protected override void Deactivated() => Zones.Remove(this);

    /// <summary>Asked anew each time: a car that the player has left in the zone is no player any more.</summary>
    private bool IsPlayerInside()
    {
        if (_inside.Count == 0)
            return false;
        var car = CarEnterExit.CurrentDrivenCar.Live?.Node.Root;
        foreach (var collider in _inside)
            if (!collider.IsDestroyed && (collider.Node.Tag == "Player" || (car is not null && collider.Node.Root == car)))
                return true;
        return false;
    }

    private bool TryMakeSource()
    {
        if (GameSfx.GetClip(clipName) is not { } clip)
        {
            Log.Warning($"[AmbienceZone] Клип '{clipName}' не найден в SfxLibrary.");
            IsEnabled = false;
            return false;
        }
        _source = new Node("Ambience_" + clipName, Node).Add<SoundSource>(s => (s.Clip, s.Loops, s.Volume) = (clip, true, 0));
        return true;
    }
}
