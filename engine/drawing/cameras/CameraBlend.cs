namespace Quarnby.Engine;

/// <summary>How the picture goes over from one virtual camera to the next.</summary>
public readonly record struct CameraBlend(BlendStyle Style, float Seconds)
{
    public static readonly CameraBlend Cut = new(BlendStyle.Cut, 0);
    public static readonly CameraBlend Usual = new(BlendStyle.EaseInOut, 2);
}
