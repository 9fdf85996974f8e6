namespace Quarnby;

/// <summary>A contract's picture; without one, the first good that it asks for.</summary>
public sealed class ContractPictureUI : Widget
{
    /// <summary>It keeps the shape of what it shows.</summary>
    public Image pictureImage = null!;
    public Node placeholderRoot = null!;
    public Image placeholderIcon = null!;
    public Label? placeholderText;

    public void Show(ContractData? data)
    {
        var picture = data?.picture?.Invoke();
        pictureImage.ShowOrHide(picture);
        placeholderRoot.IsActive = picture is null;
        if (picture is null)
            ShowPlaceholder(Array.Find(data?.requirements ?? [], static r => r.amount > 0));
    }

    private void ShowPlaceholder(ContractRequirement good)
    {
        if (good.amount > 0)
            placeholderIcon.ShowResource(good.resourceType);
        else
            placeholderIcon.ShowOrHide(null);
        placeholderText?.ShowOrHide(good.amount > 0 ? ResourceWarehouse.NameOf(good.resourceType) : null);
    }
}
