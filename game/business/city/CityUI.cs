namespace Quarnby;

/// <summary>The way to the city hall's window.</summary>
public static class CityUI
{
    public static bool HasPanel => CityHallPanelUI.Instance is not null;
    public static bool IsOpen => CityHallPanelUI.Instance is { IsOpen: true };

    /// <summary>False when the scene has no such window.</summary>
    public static bool Open()
    {
        if (CityHallPanelUI.Instance is not { } panel)
        {
            Log.Warning("[CityUI] Панель мэрии не найдена в сцене!");
            return false;
        }
        panel.Open();
        return true;
    }

    public static void Close() => CityHallPanelUI.Instance?.Close();
}
