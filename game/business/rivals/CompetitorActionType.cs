/*
 * Names what CompetitorActionEngine can let a rival do.
 */
namespace Quarnby;

public enum CompetitorActionType
{
    NewWell = 0,
    PublicScandal = 1,
    BuyLand = 2,
}
