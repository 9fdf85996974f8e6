/*
 * Opens the hire panel for sales managers, in HireWindow's office.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class HireSellerWindow : HireWindow
{
    public override bool ListsFit => true;

    public override void Open(Stage stage) => Panel.OpenForSalesManager();
}
