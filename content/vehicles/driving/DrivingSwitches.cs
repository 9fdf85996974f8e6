/*
 * Offers two switches in one grid line and passes each change straight on, telemetry to the scene
 * manager and the retro look to PS1RenderController. Line builds the cells and fills the fields,
 * Prepare subscribes to the switches, and Activated reads the present state back each time the
 * line comes up.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The line of the driving options that switches telemetry and the retro look. It shows what holds whenever it comes up.</summary>
internal sealed class DrivingSwitches : Widget
{
    public Switch Telemetry = null!;
    public Switch Retro = null!;

    /// <summary>
    /// DrivingOptions passes the cell width and gap of its key grid, so the columns of both line
    /// up.
    /// </summary>
    public static Grid Line(float cellWidth, float height, float gap)
    {
        var (telemetry, retro) = (Switch().Named("TelemetrySwitch"), Switch().Named("RetroSwitch"));
        var cells = Grid(
            2,
            cellWidth,
            height,
            gap,
            ListRow("chart", Words("drive_telemetry", 22), telemetry),
            ListRow("games", Words("drive_retro", 22), retro)
        );
        return cells.With((DrivingSwitches ui) => (ui.Telemetry, ui.Retro) = (telemetry, retro));
    }

    /// <summary>
    /// Puts the controller into the game's scene; SetRetro and Activated reach it through its
    /// Instance.
    /// </summary>
    [JoinsGame]
    private static void AddRetroLook(Scene scene) => scene.Add("PS1RenderController").Add<PS1RenderController>();

    protected override void Prepare()
    {
        Listen(Telemetry.ValueChanged, static isOn => Veltra_SceneManager.Instance.SetTelemetry(isOn));
        Listen(Retro.ValueChanged, SetRetro);
    }

    protected override void Activated()
    {
        // Set silently, so that merely showing the state doesn't raise ValueChanged and apply it
        // again. Missing settings or a missing controller show as off.
        Telemetry.SetSilently(Veltra_RuntimeSettings.VeltraSettingsInstance is { useTelemetry: true });
        Retro.SetSilently(PS1RenderController.Instance is { IsPS1Active: true });
    }

    private static void SetRetro(bool isOn)
    {
        if (isOn)
            PS1RenderController.Instance?.EnablePS1Mode();
        else
            PS1RenderController.Instance?.DisablePS1Mode();
    }
}
