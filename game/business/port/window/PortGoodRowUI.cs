namespace Quarnby;

/// <summary>A good and its country; while it is locked, the voyages that are still missing.</summary>
public abstract class PortGoodRowUI : Widget
{
    public Image iconImage = null!;
    public Label nameText = null!;
    public Image flagImage = null!;
    public Label countryText = null!;
    public AlphaGroup contentGroup = null!;
    public Node openRoot = null!;
    public Node lockedRoot = null!;
    public Label lockText = null!;
    public Image lockFill = null!;
    public float lockedAlpha = 0.55f;

    protected void ShowGood(PortGoodData good, string id, string name, Sprite? icon)
    {
        Node.Name = "Row_" + id;
        PortUI.SetIcon(iconImage, icon);
        PortUI.SetFlag(flagImage, good.flagSprite);
        (nameText.Text, countryText.Text) = (name, good.CountryName);
    }

    /// <returns>Whether the good is open.</returns>
    protected bool ShowLock(PortGoodData good, int trips)
    {
        var isOpen = trips >= good.requiredExportTrips;
        openRoot.IsActive = isOpen;
        lockedRoot.IsActive = !isOpen;
        contentGroup.Alpha = isOpen ? 1 : lockedAlpha;
        if (isOpen)
            return true;
        lockText.Text = Loc.GetOr("port3_row_locked", "Осталось рейсов: {0}", good.requiredExportTrips - trips);
        lockFill.FillAmount = PortUI.Share(trips, good.requiredExportTrips);
        return false;
    }
}
