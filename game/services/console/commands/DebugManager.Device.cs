/*
 * Holds the console's commands for rendering, time scale, preferences, screenshots and reloading
 * the scene. The render commands reach their PS1RenderController through GetPS1 and stop with an
 * error when there is none; the others act on the engine directly. The status texts are read anew
 * each time the panel fills its rows, so they show the present state and not the last button
 * pressed.
 */
namespace Quarnby;

// How the world is drawn and how fast it runs; preferences and screenshots.
public sealed partial class DebugManager
{
    private PS1RenderController? _cachedPS1;

    /// <summary>
    /// Only the first command of each group, mode, scale, fog and shadows, carries a status getter,
    /// so each state is shown once.
    /// </summary>
    private DebugCommand[] RenderCommands() =>
        [
            new("PS1 Mode ON", () => SetPS1Mode(true), Loc.Get("debug_ps1_on_desc"), GetPS1Status),
            new("PS1 Mode OFF", () => SetPS1Mode(false), Loc.Get("debug_ps1_off_desc")),
            new(Loc.Get("debug_scale_025"), () => SetRenderScale(0.25f), Loc.Get("debug_scale_025_desc"), GetRenderScaleStatus),
            new(Loc.Get("debug_scale_04"), () => SetRenderScale(0.4f), Loc.Get("debug_scale_04_desc")),
            new(Loc.Get("debug_scale_05"), () => SetRenderScale(0.5f), Loc.Get("debug_scale_05_desc")),
            new(Loc.Get("debug_scale_10"), () => SetRenderScale(1), Loc.Get("debug_scale_10_desc")),
            new(Loc.Get("debug_fog_on"), () => SetFog(true), Loc.Get("debug_fog_on_desc"), GetFogStatus),
            new(Loc.Get("debug_fog_off"), () => SetFog(false), Loc.Get("debug_fog_off_desc")),
            new(Loc.Get("debug_shadows_off"), () => SetShadows(false), Loc.Get("debug_shadows_off_desc"), GetShadowStatus),
            new(Loc.Get("debug_shadows_on"), () => SetShadows(true), Loc.Get("debug_shadows_on_desc")),
        ];

    private DebugCommand[] DeviceCommands() =>
        [
            new(Loc.Get("debug_clear_prefs"), ClearPreferences, Loc.Get("debug_clear_prefs_desc")),
            new(Loc.Get("debug_screenshot"), TakeScreenshot, Loc.Get("debug_screenshot_desc")),
            new(Loc.Get("debug_reload_scene"), ReloadScene, Loc.Get("debug_reload_scene_desc")),
            new("Time Scale x2", () => SetTimeScale(2), Loc.Get("debug_timescale_x2_desc"), static () => $"x{Time.Scale:F1}"),
            new("Time Scale x1", () => SetTimeScale(1), Loc.Get("debug_timescale_x1_desc")),
            new("Time Scale x0.5", () => SetTimeScale(0.5f), Loc.Get("debug_timescale_x05_desc")),
        ];

    /// <summary>
    /// The controller found last is tried first, then the assigned one, and only then are the
    /// scenes searched. Status getters call this at every refresh, so the kept result spares them
    /// the search. A null is kept too, but the next call simply looks again.
    /// </summary>
    private PS1RenderController? GetPS1() => _cachedPS1 = _cachedPS1.Live ?? ps1Controller.Live ?? Scenes.Find<PS1RenderController>();

    private void SetPS1Mode(bool enabled)
    {
        if (!Found(GetPS1(), out var retro, "PS1RenderController не найден! Добавь его на сцену."))
            return;
        if (enabled)
            retro.EnablePS1Mode();
        else
            retro.DisablePS1Mode();
        // The scale, fog and shadows named here are plain text, not read from the controller.
        // Change them along with what EnablePS1Mode does.
        Log(enabled ? "PS1 Mode включён (scale 0.35, fog, no shadows)" : "PS1 Mode выключен — стандартный рендер");
    }

    private void SetRenderScale(float scale)
    {
        if (!Found(GetPS1(), out var retro))
            return;
        retro.SetRenderScale(scale);
        Log($"Render Scale: {scale:F2}");
    }

    private void SetFog(bool on)
    {
        if (!Found(GetPS1(), out var retro))
            return;
        retro.SetFog(on);
        Log("Туман: " + OnOrOff(on));
    }

    private void SetShadows(bool on)
    {
        if (!Found(GetPS1(), out var retro))
            return;
        retro.SetShadows(on);
        Log("Тени: " + OnOrOff(on));
    }

    private void ClearPreferences()
    {
        Prefs.DeleteAll();
        // Success is reported only once Flush has returned true.
        if (Prefs.Flush())
            Log("Настройки устройства очищены! Перезапустите сцену.");
    }

    /// <summary>Into the data folder, and without the console, which covers most of the screen.</summary>
    private void TakeScreenshot()
    {
        // Tested before the canvas is touched, so this early return leaves it visible.
        if (!GraphicsSettings.CanDraw)
        {
            LogError("Игра без окна: снимать нечего");
            return;
        }
        var canvas = GetDebugCanvas();
        // Hidden just for the capture, and shown again before the file is saved and the message
        // appears.
        canvas.IsVisible = false;
        var picture = Pictures.TakeScreen();
        canvas.IsVisible = true;
        // Local time, formatted without regard to the device's culture, so the digits and
        // separators stay the same everywhere. The time part uses hyphens, as in 14-05-09, because
        // Windows allows no colons in file names.
        var name = FormattableString.Invariant($"Screenshot_{Time.UtcNow.ToLocalTime():yyyy-MM-dd_HH-mm-ss}.png");
        Pictures.Save(DataFolder.PathOf(name), picture);
        Log("Скриншот сохранён: " + name);
    }

    private void ReloadScene()
    {
        Scenes.Reload();
        Log("Сцена перезагружена");
    }

    private void SetTimeScale(float scale)
    {
        // Sets the scale outright instead of multiplying the current one: x2 pressed twice still
        // gives 2.
        Time.Scale = scale;
        Log($"Time Scale: {scale}x");
    }

    private string GetPS1Status() =>
        GetPS1() switch
        {
            null => NoValue,
            { IsPS1Active: true } => "PS1 ON",
            _ => "Standard",
        };

    /// <summary>
    /// The scale is a static value and could be read without a controller. GetPS1 is asked first so
    /// that a scene without one shows N/A and not a number that applies to nothing. GetShadowStatus
    /// does the same.
    /// </summary>
    private string GetRenderScaleStatus() => GetPS1() is null ? NoValue : $"Scale: {PS1RenderController.CurrentRenderScale:F2}";

    /// <summary>
    /// Read from the graphics settings, so unlike the scale and the shadows it has an answer
    /// without a controller.
    /// </summary>
    private static string GetFogStatus() => "Fog " + OnOrOff(GraphicsSettings.Fog);

    private string GetShadowStatus() => GetPS1() is null ? NoValue : "Shadows " + OnOrOff(PS1RenderController.AreShadowsEnabled);

    private static string OnOrOff(bool on) => on ? "ON" : "OFF";
}
