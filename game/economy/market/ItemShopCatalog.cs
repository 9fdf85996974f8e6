/*
 * Reports that there is no barter, with a constant false.
 */
namespace Quarnby;

[Pending]
public sealed class ItemShopCatalog
{
    public bool HasBarter => false;
}
