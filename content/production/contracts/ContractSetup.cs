/*
 * Puts a ContractManager into the game's scene and gives it the customer records made from the
 * catalog.
 */
namespace Quarnby.Content;

internal static class ContractSetup
{
    [JoinsGame]
    public static void AddTo(Scene scene) =>
        scene.Add("ContractManager").Add<ContractManager>(static contracts => contracts.npcCatalog = ContractCatalog.Make());
}
