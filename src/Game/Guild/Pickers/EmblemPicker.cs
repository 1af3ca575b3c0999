using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Chooses a guild's emblem.</summary>
public sealed class EmblemPicker : GuildPicker, IStaticLocalizer
{
    private const string Prefab = "guilds/emblemPicker";

    private static readonly LocalizedString CHOOSE_EMBLEM = LocalizedString.Create("CHOOSE_EMBLEM", "CHOOSE EMBLEM");

    /// <param name="onEmblemPressed">Called with the id of the emblem, and where it was.</param>
    public static void Open(Action<string, CardPlace> onEmblemPressed)
    {
        var emblems = ConfigManager.Data.GuildEmblems.Values.Where(static emblem => !emblem.HideInUi).OrderBy(static emblem => emblem.DisplayOrder);
        Open<EmblemPicker>("ChooseEmblemModal", CHOOSE_EMBLEM, Prefab,
            picker => picker.Setup([[.. emblems.Select(static emblem => emblem.GuildEmblemID)]], focused: null, onEmblemPressed));
    }

    protected override void Show(GuildInfo guild, string id) => guild.GuildEmblemId = id;
}
