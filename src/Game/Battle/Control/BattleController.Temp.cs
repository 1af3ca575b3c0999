using QV.Config;
namespace QV;
public sealed partial class BattleController
{
    public bool HasBattle => false;
    public Battle Battle => null!;
    public BattleSceneModel Model => null!;
    public MissionParentType GameMode => MissionParentType.Region;
    public string ActiveStateName => "";
    public BoardRenderController? BoardRenderController => null;
    public void IntroSkipped() { }
    public void AddDebugWait(Vantorial.Engine.Routine r) { }
}
