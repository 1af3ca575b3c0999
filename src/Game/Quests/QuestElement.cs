using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows or does one thing for the quest of the <see cref="QuestView"/> above it.</summary>
public abstract class QuestElement : Component
{
    /// <param name="info">Null if the player doesn't have the quest.</param>
    /// <param name="source">Runs the element's routines.</param>
    public abstract void Setup(AssetLoader? loader, Quest quest, QuestInfo? info, Component source);
}
