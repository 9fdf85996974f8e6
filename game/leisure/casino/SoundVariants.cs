namespace Quarnby;

/// <summary>A sound and its variants "_01", "_02" and so on, of which none comes twice in a row.</summary>
internal sealed class SoundVariants(string id, int mostVariants)
{
    private SoundClip[] _clips = [];
    private int _last = -1;

    public int Count => _clips.Length;

    /// <summary>None while the library has none of them.</summary>
    public SoundClip? Next()
    {
        if (Count == 0)
            _clips =
            [
                .. Enumerable.Range(0, mostVariants + 1).Select(n => GameSfx.GetClip(n == 0 ? id : $"{id}_0{n}")).OfType<SoundClip>(),
            ];
        if (Count == 0)
            return null;
        var index = Chance.Range(0, Count);
        _last = index == _last ? (index + 1) % Count : index;
        return _clips[_last];
    }
}
