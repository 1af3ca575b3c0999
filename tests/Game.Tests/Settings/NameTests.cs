using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class NameTests : ScreenTest
{
    [Theory]
    [InlineData("", false)]
    [InlineData("  ", false)]
    [InlineData("Lanterns", false)]
    [InlineData("Lamps", true)]
    [InlineData("🦊<b>", false)]
    [InlineData("ab", false)]
    public void Only_a_new_name_without_emoji_or_markup_can_be_confirmed(string typed, bool isPossible)
    {
        string? accepted = null;
        ModalManager.Instance.PushModal(new InputFieldModalModel
        {
            HeaderText = "NAME", DefaultText = "Lanterns", CharacterLimit = 20, MinimumCharacters = 3, Accepted = text => accepted = text,
        });
        Settle();
        var modal = (SingleInputFieldModalController)ModalManager.Instance.ModalController!;
        Assert.True(modal.OkButton.Disabled);
        modal.Field.Text = modal.Field.Validator!(typed)!;
        Assert.Equal(!isPossible, modal.OkButton.Disabled);
        modal.Field.OnEnded.Invoke(EditEnd.Enter);
        Assert.Equal(isPossible ? typed : null, accepted);
    }

    [Fact]
    public void The_nickname_can_be_changed_in_the_settings_while_a_change_is_left()
    {
        Open(new SettingsSceneModel());
        Rename("Snuffbox");
        Assert.DoesNotContain("CHANGE NICKNAME", Texts());
        Game.Send(new PurchaseOfferRequest("name_tag", OfferType.Card));
        Settle();
        Rename("Matchbox");
        Assert.DoesNotContain("CHANGE NICKNAME", Texts());
    }

    private void Rename(string name)
    {
        Press("CHANGE NICKNAME");
        Settle();
        var modal = (ChangePlayerDisplayController)ModalManager.Instance.ModalController!;
        modal.InputField.Text = name;
        modal.ContinueButton.SimulateClick(trackAnalytics: false);
        Driver.Until(() => Me.BasicInfo!.Display == name && ModalManager.Instance.ModalController is null, "the new name");
        Settle();
    }
}
