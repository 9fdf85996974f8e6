namespace Quarnby;

/// <summary>A gesture or a dance.</summary>
public sealed class EmoteData
{
    public string emoteId = "";
    public string displayName = "";
    public string localizationKey = "";
    public Clip? clip;

    /// <summary>It goes on until something stops it.</summary>
    public bool loop = true;

    /// <summary>Below 1 it is everybody's.</summary>
    public int gemPrice;

    /// <summary>The name of the sound that plays around the dancer.</summary>
    public string musicName = "";
    public float musicVolume = 0.8f;

    /// <summary>So many times as large as on the wheel.</summary>
    public Func<int, Sprite>? drawIcon;

    public Sprite? icon => drawIcon?.Invoke(1);
    public Sprite? LargePicture => drawIcon?.Invoke(3);
    public SoundClip? music => GameSfx.GetClip(musicName);
    public string LocalizedName => localizationKey.Length == 0 ? displayName : Loc.GetOr(localizationKey, displayName);
}
