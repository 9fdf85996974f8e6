/*
 * Adds the rig panel's area; the empty lambda just names OilRigPanelUI.
 */
namespace Quarnby.Content;

internal static class OilScreens
{
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle RigPanel() => Elements.Area().Named("RigPanel").With(static (OilRigPanelUI _) => { });
}
