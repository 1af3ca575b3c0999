namespace Quorvik.Ostrim;

/// <summary>The networks whose videos pay. The game itself plays the first.</summary>
public enum AdPartner { HouseAdverts, SecondNetwork, ThirdNetwork, FourthNetwork, FifthNetwork }
