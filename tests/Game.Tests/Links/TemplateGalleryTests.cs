using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the pages of the gallery that show the elements for templates, each in a running game.</summary>
public sealed class TemplateGalleryTests : ScreenTest
{
    public static TheoryData<string> Pages()
    {
        using var assets = new Assets();
        return [.. Directory.EnumerateFiles(Path.Combine(assets.Folder, "gallery"), "Template?*.xml").Select(file => Path.GetFileNameWithoutExtension(file))
            .Where(static page => page != "Templates").Order()];
    }

    private static List<ElementSample> Samples => SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<ElementSample>(inactiveToo: true);

    [Theory]
    [MemberData(nameof(Pages))]
    public void Every_button_works(string page)
    {
        Game.Change(static player => player.Grant(new Profile.Reward("gold", LootItemType.Currency, 50_000)));
        Open(new TemplateElementsModel(page));
        for (var (i, count) = (0, Samples.Count); i < count; i++)
        {
            if (Samples[i].Stage.GetBelow<DarkenButton>() is not { Disabled: false } button) continue;
            button.SimulateClick(trackAnalytics: true);
            Settle();
            PopupManager.Instance.PopPopup();
            NavigationUtil.CloseModals();
            Settle();
            if (SceneManager.Instance.CurrentSceneModel is not TemplateElementsModel) Open(new TemplateElementsModel(page));
        }
        Assert.Empty(Game.Errors());
    }
}
