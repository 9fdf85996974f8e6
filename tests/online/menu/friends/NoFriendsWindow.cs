using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>On this computer's own server.</summary>
public sealed class NoFriendsWindow : MenuWindow<FriendsRoomPanelUI>
{
    public override void Open(Stage stage) => Panel.Open();
}
