namespace Quarnby;

/// <summary>The four sounds that every button and dialog shares.</summary>
public sealed class UISoundManager : Manager<UISoundManager>
{
    private const float ClickScale = 0.8f;

    public SoundClip? buttonClickClip;
    public SoundClip? buttonConfirmClip;
    public SoundClip? buttonCancelClip;
    public SoundClip? errorDeniedClip;
    public float volume = 0.35f;

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        GameSfx.Resolve(ref buttonClickClip, "ui_click");
        GameSfx.Resolve(ref buttonConfirmClip, "ui_confirm");
        GameSfx.Resolve(ref buttonCancelClip, "ui_cancel");
        GameSfx.Resolve(ref errorDeniedClip, "ui_error");
    }

    public static void PlayClick()
    {
        if (Instance is { } sounds)
            sounds.PlayClip(sounds.buttonClickClip, ClickScale);
        else
            Log.Warning("[UISoundManager] PlayClick: Instance is NULL! Забыл добавить UISoundManager в сцену?");
    }

    public static void PlayConfirm() => Instance?.PlayClip(Instance.buttonConfirmClip);

    public static void PlayCancel() => Instance?.PlayClip(Instance.buttonCancelClip);

    public static void PlayError() => Instance?.PlayClip(Instance.errorDeniedClip);

    public void PlayClip(SoundClip? clip, float volumeScale = 1) => GameSfx.Play2DClip(clip, volume * volumeScale);
}
