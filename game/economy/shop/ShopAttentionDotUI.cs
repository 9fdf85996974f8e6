/*
 * Attach gives null for any host, so no dot is made.
 */
namespace Quarnby;

[Pending]
public sealed class ShopAttentionDotUI : Component
{
    public static ShopAttentionDotUI? Attach(Component? host) => null;
}
