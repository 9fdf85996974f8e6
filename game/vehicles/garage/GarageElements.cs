namespace Quarnby;

/// <summary>Short ways to show and hide what panels are made of.</summary>
internal static class GarageElements
{
    public static void ShowOrHide(this Image image, Sprite? picture)
    {
        image.Sprite = picture;
        image.IsEnabled = picture is not null;
    }

    public static void ShowCondition(this Image bar, float condition) => (bar.FillAmount, bar.Color) = (condition, GarageVehicleInfo.GetConditionColor(condition));

    public static void Show(this Button button, bool isShown, bool canPress = true) => (button.Node.IsActive, button.IsInteractable) = (isShown, canPress);

    /// <summary>An empty text takes no room.</summary>
    public static void ShowOrHide(this Label label, string? text)
    {
        label.Node.IsActive = !string.IsNullOrEmpty(text);
        if (label.Node.IsActive) label.Text = text!;
    }

    public static void ShowOne(GarageSpotState state, Node? occupied, Node? free, Node? buyable, Node? locked)
    {
        occupied.Live?.IsActive = state == GarageSpotState.Occupied;
        free.Live?.IsActive = state == GarageSpotState.Free;
        buyable.Live?.IsActive = state == GarageSpotState.Buyable;
        locked.Live?.IsActive = state == GarageSpotState.Locked;
    }
}
