// Light that falls through a gap, or dust in it: soft streaks that drift. Normal: their way, and how clear they are.
#include mist

#vertex
out vec4 tone;
out vec2 at;
out float power;
void vertex() {
  vec3 p = world(position);
  tone = color;
#ifdef FOG_OF_WAR
  tone.a *= textureLod(_GFogOfWarTex, inPlace(p), 0.).g;
#endif
  at = coordinate + normal.xy*_GTime.x;
  power = normal.z;
  place(p);
}

#fragment
in vec4 tone;
in vec2 at;
in float power;
void fragment() {
  float streaks = .6 + .25*sin(at.x*9. + 1.2*sin(at.y*1.7)) + .15*sin(at.x*23. + at.y*2.);
  pixel = vec4(tone.rgb, tone.a*pow(streaks, power));
}
