namespace Quarnby;

/// <summary>Switches the picture and the ears of the main camera, while another one takes over.</summary>
public static class MainCameraRenderSwitch
{
    private static Node? s_camera;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_camera = null;

    public static void SetRender(bool render)
    {
        if ((s_camera.Live ?? (s_camera = Scenes.Find<CameraBrain>(evenInactive: true)?.Node)) is not { } node)
        {
            Log.Warning("[MainCameraRenderSwitch] Главная камера с CameraBrain не найдена, рендер не переключён");
            return;
        }
        node.Get<Camera>()?.IsEnabled = render;
        node.Get<SoundListener>()?.IsEnabled = render;
    }
}
