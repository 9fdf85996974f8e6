namespace Quarnby;

// The player: on the seat, and back on both feet.
public sealed partial class CarEnterExit
{
    private readonly List<ModelRenderer> _hidden = [];
    private Node? _playerParent;

    /// <summary>The player's figure was exchanged.</summary>
    public void RefreshPlayerRenderers()
    {
        if (_isInCar && DrivingScene.Current.Player is { } player)
            HideFigure(player);
    }

    /// <summary>Where the player would stand who got out now, and the heading.</summary>
    internal (Vector3 Place, float Heading) FindExit() => ExitFinder.Find(Node, exitPoint);

    private void TakeSeat(Node player)
    {
        Seating.SitDown(player, seatPoint, sittingAnimationParameter);
        _playerParent = player.Parent;
        if (seatPoint.Live is { } seat)
        {
            player.OutlivesParent = true;
            player.SetParent(seat);
            player.SetLocalPlace(default, Quaternion.Identity);
        }
        HideFigure(player);
        driverModel.Live?.IsActive = true;
        if (steeringWheel.Live is { } wheel && player.Get<DriverIKController>() is { } hands)
        {
            hands.SetSteeringWheel(wheel);
            hands.IKActive = true;
        }
        Get<Veltra_CharacterController>()?.animator = player.Get<Animator>();
    }

    private void LeaveSeat(Node player)
    {
        Get<Veltra_CharacterController>()?.animator = null;
        if (player.Get<DriverIKController>() is { } hands)
        {
            hands.IKActive = false;
            hands.SetSteeringWheel(null);
        }
        driverModel.Live?.IsActive = false;
        if (player.IsBelow(Node))
            player.SetParent(_playerParent.Live);
        var (place, heading) = FindExit();
        Seating.StandUp(player, place, heading, sittingAnimationParameter);
        foreach (var part in _hidden)
            part.Live?.IsEnabled = true;
        _hidden.Clear();
    }

    private void HideFigure(Node player)
    {
        if (!hidePlayerInCar)
            return;
        foreach (var part in player.GetAllInChildren<ModelRenderer>())
        {
            if (!part.IsEnabled)
                continue;
            part.IsEnabled = false;
            _hidden.Add(part);
        }
    }
}
