using QV.Profile;

namespace QV;

/// <summary>Chooses a guild's emblem.</summary>
public sealed class EmblemPicker : GuildPicker
{
    private const string Prefab = "guilds/emblemPicker";

    /// <param name="onEmblemPressed">Called with the id of the emblem.</param>
    public static void Open(Action<string> onEmblemPressed) => Open<EmblemPicker>("ChooseEmblemModal", Prefab, picker => picker.Setup(
        [[.. ConfigManager.Data.GuildEmblems.Values.Where(static emblem => !emblem.HideInUi).OrderBy(static emblem => emblem.DisplayOrder).Select(static emblem => emblem.GuildEmblemID)]], focused: null, onEmblemPressed));

    protected override void Show(GuildInfo guild, string id) => guild.GuildEmblemId = id;
}
