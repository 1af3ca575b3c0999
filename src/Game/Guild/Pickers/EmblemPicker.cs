using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Chooses a guild's emblem.</summary>
public sealed class EmblemPicker : GuildPicker, IStaticLocalizer
{
    private const string Prefab = "guilds/emblemPicker";

    /// <summary>The emblems begin to unroll when the dialog has almost opened.</summary>
    private const float Delay = 0.2f, RowDelay = 0.03f, UnrollSeconds = 0.15f;

    /// <summary>The part of an emblem's picture that is in view when the cloth is rolled up.</summary>
    private const float RodHeight = 14;

    private static readonly LocalizedString CHOOSE_EMBLEM = LocalizedString.Create("CHOOSE_EMBLEM", "CHOOSE EMBLEM");

    /// <returns>The id of the emblem, and where it was.</returns>
    public static ModalAnswer<(string Id, CardPlace Place)> Open()
    {
        var emblems = ConfigManager.Data.GuildEmblems.Values.Where(static emblem => !emblem.HideInUi).OrderBy(static emblem => emblem.DisplayOrder);
        return new(onEmblemPressed => Open<EmblemPicker>("ChooseEmblemModal", CHOOSE_EMBLEM, Prefab, picker =>
        {
            picker.Setup([[.. emblems.Select(static emblem => emblem.GuildEmblemID)]], focused: null, (id, place) => onEmblemPressed((id, place)));
            picker.Unroll();
        }));
    }

    /// <summary>Lets the emblems unroll from their rods, row by row.</summary>
    private void Unroll()
    {
        foreach (var (index, row) in TableRect.VisibleRows().Index())
            foreach (var cell in row)
            {
                var cloth = cell.NeedBelow<ClipBox>();
                var rolled = cloth.Rect.Height - RodHeight;
                Show(rolled);
                cloth.Count(rolled, 0, UnrollSeconds, Show, Ease.Out, Delay + index * RowDelay);

                void Show(float hidden) => cloth.Margins = cloth.Margins with { Bottom = hidden };
            }
    }

    protected override void Show(GuildInfo guild, string id) => guild.GuildEmblemId = id;
}
