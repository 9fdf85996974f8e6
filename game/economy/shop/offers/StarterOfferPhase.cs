/*
 * Disabled is zero, so a default snapshot means no offer.
 */
namespace Quarnby;

public enum StarterOfferPhase
{
    Disabled = 0,
    NotStarted = 1,
    Open = 2,
    Expired = 3,
    Purchased = 4,
}
