// Two classes have the name of their namespace, ConquerObject and LiveMission: a file that uses one of them says
// "using Marchwyn.ConquerObject;" below its own namespace line, for there the class wins.
global using System.Numerics;
global using Marchwyn.ActiveSkills;
global using Marchwyn.AI;
global using Marchwyn.Battlefield;
global using Marchwyn.Brackwell.Sound;
global using Marchwyn.ConquerObject;
global using Marchwyn.Core;
global using Marchwyn.Engine;
global using Marchwyn.Environment;
global using Marchwyn.LiveMission;
global using Marchwyn.Modes;
global using Marchwyn.Network;
global using Marchwyn.Pickups;
global using Marchwyn.Profile;
global using Marchwyn.Rooms;
global using Marchwyn.Services;
global using Marchwyn.SwarmLogic;
global using Marchwyn.Tutorial;
global using Marchwyn.UI;
