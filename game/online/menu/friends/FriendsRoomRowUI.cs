namespace Quarnby;

/// <summary>A friend's room in the menu's list.</summary>
public sealed class FriendsRoomRowUI : Widget
{
    public Label nameText = null!;
    public Label playersText = null!;
    public Button joinButton = null!;

    private Action? _onJoin;

    protected override void Prepare() => Listen(joinButton.Clicked, () => _onJoin?.Invoke());

    public void Bind(string displayName, int players, int maxPlayers, bool isJoinable, Action onJoin)
    {
        (nameText.Text, playersText.Text) = (displayName, $"{players}/{maxPlayers}");
        (joinButton.IsInteractable, _onJoin) = (isJoinable, onJoin);
    }
}
