using System.Text.Json;
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class AccountPlay
{
    private static string SavePath => $"saves/{Account.UserId}/main";

    /// <summary>A first start on another computer's server, with a new account.</summary>
    public static Stage AtMenuAs(string name)
    {
        var stage = Stage.AtMenu(elsewhere: true);
        stage.Run(2.5);
        stage.EnterAccount(name, "CreateAccount");
        return stage;
    }

    extension(Stage stage)
    {
        /// <summary>From the question "guest or account?".</summary>
        public void EnterAccount(string name, string button)
        {
            stage.Tap("WithAccount");
            stage.FillAccountForm(name, Resident.Password, button);
        }

        public void FillAccountForm(string name, string password, string button)
        {
            stage.Run(0.3);
            stage.Type(name);
            stage.Press(Key.Tab);
            stage.Type(password);
            stage.Tap(button);
            stage.Run(0.5);
        }

        public SaveData? CloudSave() => SaveCopy.Parse(stage.Meeting.Server.Get(SavePath).Value as string)?.Data;

        /// <summary>As if it had been played on elsewhere.</summary>
        public void ChangeCloudSave(Action<SaveData> change)
        {
            var save = stage.CloudSave()!;
            change(save);
            stage.Meeting.Server.Set(SavePath, JsonSerializer.Serialize(RecordJson.Write(save)));
        }
    }
}
