/*
 * Feeds setup texts to a car and checks what reaches its drivetrain, axles, body, dynamics and
 * joint, and what is logged. The texts consist of [section] headings and key=value lines, and Load
 * hands them over directly, with a file name that serves the messages. An unknown key or tire type
 * brings a warning and the reading goes on, whereas a value that can't be read ends it with an
 * error. The last test goes the other way: it saves the car's data as text, spoils the values and
 * loads them again.
 */
#include "vehicles/car/Setup.h"
#include "TestCar.h"
#include "engine/physics/CharacterJoint.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct SetupTest : testing::Test, TestCar
{
    // Each call adds another Setup to the same car, so what an earlier text has set is still there
    // for the next one.
    void Load(std::string text)
    {
        setup = car->Add<Trevalo::Setup>();
        setup->filePath = "test.txt";
        setup->LoadSetup(std::move(text));
        EXPECT_FALSE(setup->loadingSetup); // or the drivetrain would wait for ever
    }
    Handle<Trevalo::Setup> setup;
};
}

TEST_F(SetupTest, OnlyWhatTheTextHasChanges)
{
    const float minRPM = drivetrain->minRPM;
    Load("[engine]\nmaxRPM=6500\nmaxPowr=300 # "
         "misspelt\n\n[transmission]\ntransmissionType=AWD\r\nshiftUpRPM=0\ngears=2\r\ngear-ratio-r=-3\ngear-ratio-2=1.5\ngear-ratio-3=9"
         "\n\n[tires-frontAxle]\ntireType=Truck_Rear\n\n[tires-rearAxle]\ntireType=superbike_front\ntiresPressure=180\n\n[controllerType]"
         "\ncontroller=MOUSE");
    EXPECT_EQ(drivetrain->maxRPM, 6500);
    EXPECT_EQ(drivetrain->minRPM, minRPM);
    EXPECT_EQ(drivetrain->transmission, Drivetrain::Transmissions::RWD); // the \r is part of the word, which makes it unknown
    // The 0 in the text doesn't become the shift speed. It comes out at 5000, as in the car
    // without a setup.
    EXPECT_EQ(drivetrain->shiftUpRPM, 5000);
    // With gears=2 there are four entries: reverse -3, neutral 0, first 0 because the text gives
    // no ratio for it, and second 1.5. The ratio for gear 3 is beyond the count and is dropped.
    EXPECT_EQ(drivetrain->gearRatios, (std::vector<float>{-3, 0, 0, 1.5f}));
    // Upper and lower case don't matter in the names: Truck_Rear is found here and MOUSE below.
    EXPECT_EQ(axles->frontAxle.tires, Tires::truck_rear);
    EXPECT_EQ(axles->frontAxle.tiresPressure, 180); // from the next section that has it
    EXPECT_EQ(axles->rearAxle.tires, Tires::competition_rear);
    EXPECT_TRUE(world.log->Has("warning: KeltoCar: tire type \"superbike_front\" in setup file \"test.txt\" doesn't exist"));
    EXPECT_TRUE(world.log->Has("warning: KeltoCar: setup file \"test.txt\" has \"maxPowr\", which nothing reads there"));
    EXPECT_EQ(dynamics->controller, CarDynamics::Controller::mouse);
}

TEST_F(SetupTest, ATorqueCurveTakesThePlaceOfThePeaks)
{
    // Starting from 0, the 3000 expected below can come only from the curve.
    drivetrain->maxRPM = 0;
    Load("[body]\n# torque-curve=1000,200\n[engine]\nmaxPower=999\ntorque-curve=3000,400\n[x]\ntorque-curve=5000,0");
    ASSERT_EQ(drivetrain->torqueRPMValues.size(), 3u);
    EXPECT_TRUE(drivetrain->engineTorqueFromFile);
    EXPECT_EQ(drivetrain->maxRPM, 3000);
    // The 999 in the text must not come through when there is a curve.
    EXPECT_EQ(drivetrain->maxPower, 210);
    EXPECT_FALSE(world.log->Has("warning: KeltoCar: setup file \"test.txt\" has \"torque-curve\", which nothing reads there"));
}

TEST_F(SetupTest, AWrongValueEndsTheReading)
{
    struct Case
    {
        const char *text, *message;
    };
    // In the second case weight=900 is applied, drag=much ends the reading, and angularDrag=3 is
    // never reached, so it stays 0. The later weight=nan must not replace the 900 either.
    for (const Case& c : {Case{"", "(file data empty)"},
                          {"[body]\nweight=900\ndrag=much\nangularDrag=3", "drag of body can't be \"much\""},
                          {"[transmission]\ngears=100000000", "gears of transmission can't be \"100000000\""},
                          {"[transmission]\ngears=-1", "gears of transmission can't be \"-1\""},
                          {"[body]\nweight=nan", "weight of body can't be \"nan\""},
                          {"[engine]\ntorque-curve=1000", "torque-curve can't be \"1000\""}})
    {
        Load(c.text);
        EXPECT_TRUE(world.log->Has(std::string("error: KeltoCar: error during setup loading ") + c.message)) << c.message;
    }
    EXPECT_EQ(body->Mass(), 900); // values before the error are kept
    EXPECT_EQ(body->AngularDrag(), 0);
}

TEST_F(SetupTest, AHitchKeepsWhatTheTextLacks)
{
    Load("[joint]\nanchor=(0.0, 0.5, -2.0)\nlowTwistLimitLimit=-15\nenableCollision=True");
    const Handle<CharacterJoint> joint = car->Get<CharacterJoint>();
    ASSERT_TRUE(joint);
    EXPECT_EQ(joint->Now().anchor, (Vector3{0, 0.5f, -2}));
    EXPECT_EQ(joint->Now().lowTwistLimit.limit, -15);
    // The text says nothing of this limit, so the joint keeps its own figure.
    EXPECT_EQ(joint->Now().highTwistLimit.limit, 70);
    EXPECT_TRUE(joint->LetsCollide());
}

TEST_F(SetupTest, WhatIsWrittenReadsBack)
{
    drivetrain->maxPower = 123.5f;
    drivetrain->canStall = true;
    axles->rearAxle.camber = -1.5f;
    dynamics->SetCenterOfMass({0, 0.5f, -0.25f});
    dynamics->physicMaterials = {{.grip = 0.7f, .surfaceType = SurfaceType::sand}};
    setup = car->Add<Trevalo::Setup>();
    // Each call puts its section into setupFile.text. The body has to be saved first, since the
    // text is expected to begin with it.
    setup->SaveBodyData();
    setup->SaveEngineData();
    setup->SaveTransmissionData();
    setup->SaveSuspensionsData();
    setup->SaveWheelsData();
    setup->SavePhysicMaterialsData();
    const std::string text = setup->setupFile.text;
    EXPECT_TRUE(text.starts_with("[body]\nweight=1000\ndrag=0\n")) << text;
    // Vectors are written with one decimal, so -0.25 becomes -0.3. That is why the centre of mass
    // isn't compared after reading back.
    EXPECT_NE(text.find("centerOfMass=(0.0, 0.5, -0.3)"), std::string::npos) << text;
    EXPECT_NE(text.find("\n\n[engine]\nmaxPower=123.5\nmaxPowerRPM=5000\n"), std::string::npos) << text;
    EXPECT_NE(text.find("\ngears=5\ngear-ratio-r=-2.66\ngear-ratio-1=2.66\n"), std::string::npos) << text;

    // The values are spoiled first, so that the right ones can come only from the text.
    drivetrain->maxPower = 1;
    drivetrain->canStall = false;
    drivetrain->gearRatios.clear();
    axles->rearAxle.camber = 0;
    dynamics->physicMaterials[0].grip = 1;
    world.log->lines.clear();
    Load(text);
    EXPECT_EQ(world.log->lines, std::vector<std::string>()) << "all that it says is wanted";
    EXPECT_EQ(drivetrain->maxPower, 123.5f);
    EXPECT_TRUE(drivetrain->canStall);
    // Five forward gears, reverse and neutral.
    EXPECT_EQ(drivetrain->gearRatios.size(), 7u);
    EXPECT_EQ(axles->rearAxle.camber, -1.5f);
    EXPECT_EQ(dynamics->physicMaterials[0].grip, 0.7f);
}
